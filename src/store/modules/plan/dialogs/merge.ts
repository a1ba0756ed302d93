import { mergeMessage } from '../messages/merge'
import type { DialogMessage } from '../messages/types'
import type { DialogPatch, DialogRecord } from './types'

/** What has become of messages on this phone. */
interface Fates {
  isRead(messageId: number): boolean
  isWithdrawn(messageId: number): boolean
}

/** Whether a message was said before another one. One that is still being sent has an id that means nothing. */
const isBefore = (message: DialogMessage, other: DialogMessage | null | undefined) =>
  Boolean(message.createTime && other?.createTime) && message.id < (other?.id ?? 0)

/** Counts with somebody's new messages added. */
function withMessages(dialog: DialogRecord, messages: readonly DialogMessage[]): Partial<DialogRecord> {
  const mentions = messages.filter(({ mention }) => mention)
  const ids = messages.map(({ id }) => id)
  return {
    unread: (dialog.unread ?? 0) + messages.length,
    unreadOne: Math.min(...ids, dialog.unreadOne || Infinity),
    mention: (dialog.mention ?? 0) + mentions.length,
    mentionIds: [...(dialog.mentionIds ?? []), ...mentions.map(({ id }) => id)],
  }
}

const counts = ['userMs', 'unread', 'unreadOne', 'mention', 'mentionIds'] as const

/** Counts of an earlier time never win. Later ones do, with the new messages that the server had yet to count. */
function settleCounts(next: DialogRecord, { userMs = 0, uncounted = [] }: DialogRecord) {
  const { userMs: counted, unread } = next
  if (counted === undefined) return
  if (counted < userMs) {
    delete next.unread
    delete next.unreadOne
    delete next.mention
    delete next.mentionIds
    delete next.userMs
  } else if (unread !== undefined) {
    next.uncounted = uncounted.filter((message) => (message.userMs ?? 0) > counted)
    if (next.uncounted.length) Object.assign(next, withMessages(next, next.uncounted))
  }
}

/** Whether a record was made before the last message that is known here. */
const isOvertaken = ({ userMs, lastMsg }: DialogRecord, cached: DialogRecord) =>
  userMs !== undefined &&
  userMs <= Math.max(cached.userMs ?? 0, cached.lastMsg?.userMs ?? 0) &&
  Boolean(lastMsg && isBefore(lastMsg, cached.lastMsg))

/**
 * Lays what arrived over what is known, whatever the server knew when it answered: a message that was read on this
 * phone doesn't count as unread again, and a withdrawn one doesn't come back.
 */
export function mergeDialog(
  cached: DialogRecord | undefined,
  arriving: DialogPatch,
  { isRead, isWithdrawn }: Fates,
): DialogRecord {
  const { lastMsg, ...fields } = arriving
  const next: DialogRecord = { ...fields, id: Number(arriving.id) }
  const last = cached?.lastMsg
  if (lastMsg) next.lastMsg = mergeMessage(last?.id === lastMsg.id ? last : undefined, lastMsg)
  else if (lastMsg === null) next.lastMsg = null
  // What the server leaves empty it doesn't count.
  for (const field of counts) if (next[field] === null) delete next[field]
  if (!cached) return next
  if (next.lastMsg && (isWithdrawn(next.lastMsg.id) || isOvertaken(next, cached))) {
    delete next.lastMsg
    delete next.lastTime
  }
  settleCounts(next, cached)
  if (next.unreadOne && isRead(next.unreadOne)) delete next.unreadOne
  if (next.mentionIds) next.mentionIds = next.mentionIds.filter((id) => !isRead(id))
  return { ...cached, ...next }
}

/** More of them can't come while an answer is under way. */
const enough = 100

/** The counts of a conversation with somebody's new message; none if the server had counted it before. */
export function countMessage(dialog: DialogRecord, message: DialogMessage): DialogPatch | undefined {
  const { id, userMs = 0, uncounted = [] } = dialog
  if (message.userMs !== undefined && message.userMs <= userMs) return undefined
  return { id, ...withMessages(dialog, [message]), uncounted: [...uncounted, message].slice(-enough) }
}

const flags: Record<string, 'has_tag' | 'has_todo' | 'has_image' | 'has_file'> = {
  tag: 'has_tag',
  todo: 'has_todo',
  image: 'has_image',
  file: 'has_file',
}

/** What a message changes in its conversation's row, unless a newer one stands there. */
export function lastMessage(dialog: DialogRecord, message: DialogMessage, now: string): DialogPatch {
  const flag = flags[message.mtype ?? '']
  return {
    id: dialog.id,
    ...(!isBefore(message, dialog.lastMsg) && { lastMsg: message, lastTime: message.createTime ?? now }),
    ...(flag && { [flag]: true }),
    ...(message.link && { has_link: true }),
  }
}
