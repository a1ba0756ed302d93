import { getDialogNum } from '@/functions/dialogs'
import { formatDate } from '@/functions/times'
import type { DialogRecord } from './types'

export type DialogFilter = '' | 'plan' | 'task' | 'user' | 'group' | 'bot' | 'mark'

/** Whether a conversation belongs to a filter of the messages tab. "mark" shows messages, so none belongs to it. */
export function isOfFilter({ type, groupType, bot }: DialogRecord, filter: DialogFilter): boolean {
  if (filter === '') return true
  if (filter === 'bot') return Boolean(bot)
  if (filter === 'user') return type === 'user' && !bot
  if (filter === 'group') return type === 'group' && groupType !== 'plan' && groupType !== 'task'
  return filter !== 'mark' && groupType === filter
}

/** The number on a filter's tab. */
export const countFilter = (dialogs: readonly DialogRecord[], filter: DialogFilter): number =>
  dialogs.reduce((sum, dialog) => sum + (isOfFilter(dialog, filter) ? getDialogNum(dialog) : 0), 0)

/** A finished plan or task leaves the list some days after its end, or after the last word about it. */
const daysLeft = { completeTime: 5, deleteTime: 2, archivedTime: 3 }

/** Whoever waits there is not hidden. */
export const staysListed = (dialog: DialogRecord): boolean =>
  Boolean(dialog.topTime) || (dialog.todoNum ?? 0) > 0 || getDialogNum(dialog) > 0

/** Tells which conversations the list shows now; `open` is the one that the chat shows. */
function listedAt(open: number, now: number) {
  const limitOf = (days: number) => formatDate(undefined, now - days * 86400)
  const limits = [
    ['completeTime', limitOf(daysLeft.completeTime)],
    ['deleteTime', limitOf(daysLeft.deleteTime)],
    ['archivedTime', limitOf(daysLeft.archivedTime)],
  ] as const

  return (dialog: DialogRecord): boolean => {
    const { id, name, lastTime, groupType, groupInfo } = dialog
    if ((id > 0 && id === open) || staysListed(dialog)) return true
    if (!name || dialog.dialogDelete === 1 || dialog.hide || !lastTime) return false
    if (!groupInfo || (groupType !== 'plan' && groupType !== 'task')) return true
    return limits.every(([event, limit]) => {
      const time = groupInfo[event]
      if (!time || (event === 'completeTime' && groupType === 'plan')) return true
      return (time > lastTime ? time : lastTime) >= limit
    })
  }
}

/** Pinned ones first, then those with to-dos, with a draft, and the latest. Only the first difference counts. */
function inOrder(one: DialogRecord, other: DialogRecord): number {
  const later = (a: string | null | undefined, b: string | null | undefined) =>
    (a ?? '') === (b ?? '') ? 0 : (a ?? '') > (b ?? '') ? -1 : 1
  if (one.topTime || other.topTime) return later(one.topTime, other.topTime)
  const todos = (other.todoNum ?? 0) - (one.todoNum ?? 0)
  if (one.todoNum || other.todoNum) return todos
  if (one.extra_draft_has || other.extra_draft_has)
    return (other.extra_draft_has ?? 0) - (one.extra_draft_has ?? 0)
  return later(one.lastTime, other.lastTime)
}

/** The conversations as the messages tab lists them; `now` is in Unix seconds. */
export const dialogRows = (dialogs: readonly DialogRecord[], open: number, now: number): DialogRecord[] =>
  dialogs.filter(listedAt(open, now)).sort(inOrder)
