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

/**
 * Lays what arrived over what is known. Counts and a last message of an earlier time never win, and a message that
 * was read or withdrawn on this phone doesn't come back, whatever the server knew when it answered.
 */
export function mergeDialog(
  cached: DialogRecord | undefined,
  arriving: DialogPatch,
  { isRead, isWithdrawn }: Fates,
): DialogRecord {
  const next: DialogRecord = { ...arriving, id: Number(arriving.id) }
  if (!cached) return next
  const { userMs = 0, lastMsg } = cached
  const isNews = next.userMs === undefined || next.userMs > userMs
  if (next.lastMsg && (isWithdrawn(next.lastMsg.id) || (!isNews && isBefore(next.lastMsg, lastMsg)))) {
    delete next.lastMsg
    delete next.lastTime
  }
  if (next.userMs !== undefined && next.userMs < userMs) {
    delete next.unread
    delete next.unreadOne
    delete next.mention
    delete next.mentionIds
    delete next.userMs
  }
  if (next.unreadOne && isRead(next.unreadOne)) delete next.unreadOne
  if (next.mentionIds) next.mentionIds = next.mentionIds.filter((id) => !isRead(id))
  return { ...cached, ...next }
}

/** The counts of a conversation with somebody's new message; none if the server had counted it before. */
export function countMessage(dialog: DialogRecord, message: DialogMessage): DialogPatch | undefined {
  const { id, userMs, mention } = message
  if (userMs !== undefined && userMs <= (dialog.userMs ?? 0)) return undefined
  return {
    id: dialog.id,
    unread: (dialog.unread ?? 0) + 1,
    unreadOne: dialog.unreadOne ? Math.min(dialog.unreadOne, id) : id,
    ...(mention && {
      mention: (dialog.mention ?? 0) + 1,
      mentionIds: [...(dialog.mentionIds ?? []), id],
    }),
    ...(userMs !== undefined && { userMs }),
  }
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
