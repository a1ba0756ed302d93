/*
 * Answers the search over conversations and the list of marked messages. A search looks at names
 * of conversations, at colleagues without a conversation and at the messages themselves, and
 * returns the three groups in that order as one list. Everything starts from conversationsOf for
 * the caller, so messages of other people's conversations don't turn up.
 */
import type * as calls from '@/store/modules/plan/api/dialogs'
import { answers, textOf, type Ask, type ReplyTo } from '../answers.ts'
import {
  conversationsOf,
  dialogOf,
  messageOf,
  type Conversation,
  type Said,
} from '../site/messagingDialogs.ts'
import { says } from '../site/messagingTexts.ts'
import { people, planPerson } from '../site/people.ts'
import { currentMembership, membersOf } from '../site/memberships.ts'

/** A conversation in the place of one of its messages. */
const atMessage = (conversation: Conversation, said: Said, userId: number) => ({
  ...dialogOf(conversation, userId),
  lastMsg: messageOf(conversation, said, userId),
  searchMsgId: said.id,
})

/**
 * A conversation appears once for each message that fits, each time with that message shown as its
 * last.
 */
const found = (conversation: Conversation, userId: number, fits: (said: Said) => unknown) =>
  conversation.said.filter(fits).map((said) => atMessage(conversation, said, userId))

/** Colleagues to whom the person has not written yet; they have an id of their own kind. */
function strangers({ me }: Ask, key: string) {
  // Only conversations between two people count as known; sharing a group with somebody doesn't
  // make them known.
  const known = new Set(
    conversationsOf(Number(me.id)).flatMap(({ type, seats }) => (type === 'user' ? [...seats.keys()] : [])),
  )
  const colleagues = new Set(membersOf(currentMembership(me)?.projectId).map(({ personId }) => personId))
  return people
    .filter(({ id, name }) => name.includes(key) && colleagues.has(id) && !known.has(Number(id)))
    .map(planPerson)
    .map(({ userId, nickname }) => ({
      id: `u:${userId}`,
      type: 'user' as const,
      name: nickname,
      dialogUser: { userId },
    }))
}

export default answers({
  'POST /api/dialog/search': (ask): ReplyTo<typeof calls.searchDialogs> => {
    const me = Number(ask.me.id)
    const key = textOf(ask.body.key).trim().toLowerCase()
    const all = conversationsOf(me)
    const named = all.map((one) => dialogOf(one, me)).filter(({ name }) => says(name, key))
    const said = all.flatMap((one) => found(one, me, ({ msg }) => says(msg.text, key) || says(msg.name, key)))
    // An empty key would match far too much and gives nothing instead. Messages are cut to 20 in
    // total, not per conversation, while names aren't limited.
    return key ? [...named, ...strangers(ask, key), ...said.slice(0, 20)] : []
  },
  'POST /api/dialog/search/tag': ({ me }): ReplyTo<typeof calls.markedDialogs> =>
    conversationsOf(Number(me.id)).flatMap((one) => found(one, Number(me.id), ({ tag }) => tag)),
})
