/*
 * Resolves the ids in a request to a conversation or message, and refuses unless the asker has a
 * seat there.
 */
import { numberOf, refuse, type Ask } from '../answers.ts'
import { conversations, conversationsOf, type Conversation } from './messagingDialogs.ts'

/* What a call about messages names, if the person may see it. */

export const idOf = ({ me }: Ask) => Number(me.id)

export function named(ask: Ask, id: unknown = ask.body.dialogId): Conversation {
  const conversation = conversations.get(numberOf(id))
  // A missing conversation and one without a seat for the asker get the same answer.
  if (!conversation?.seats.has(idOf(ask))) refuse('会话不存在或已被删除', -4003, { dialogId: numberOf(id) })
  return conversation
}

/**
 * Searches only the asker's own conversations, so a message elsewhere counts as missing.
 */
export function findSaid(ask: Ask) {
  const id = numberOf(ask.body.id ?? ask.body.msgId)
  for (const conversation of conversationsOf(idOf(ask))) {
    const said = conversation.said.find((one) => one.id === id)
    if (said) return { conversation, said }
  }
  return refuse('消息不存在或已被撤回')
}
