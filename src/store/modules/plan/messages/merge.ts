import type { DialogMessage, MessagePatch } from './types'

/**
 * Lays what arrived over what is known. What this phone has read stays read, whatever the server knew when it
 * answered, and a message without words has empty ones.
 */
export function mergeMessage(cached: DialogMessage | undefined, next: MessagePatch): DialogMessage {
  const message = { ...cached, ...next, msg: next.msg ?? cached?.msg ?? {} }
  if (cached?.readTime) message.readTime = cached.readTime
  // The server alone knows that the words have the form of their kind.
  return message as DialogMessage
}
