import type { DialogMessage, MessagePatch } from './types'

/**
 * Lays what arrived over what is known, whatever the server knew when it answered: what this phone has read stays
 * read, and an edited message keeps its new words. One without words has empty ones.
 */
export function mergeMessage(cached: DialogMessage | undefined, next: MessagePatch): DialogMessage {
  const message = { ...cached, ...next, msg: next.msg ?? cached?.msg ?? {} }
  const isOutdated = cached?.modify && next.modify !== undefined && !next.modify
  if (isOutdated) Object.assign(message, { msg: cached.msg, modify: cached.modify })
  if (cached?.readTime) message.readTime = cached.readTime
  // It can come as text, and "0" would count as an answer.
  if (message.replyId) message.replyId = Number(message.replyId)
  // The server alone knows that the words have the form of their kind.
  return message as DialogMessage
}
