import { formatDate } from '@/functions/times'
import { markDialog } from '../api/dialogs'
import { reportDot, reportRead } from '../api/messages'
import type { CallResult } from '../calls/call'
import { onEraEnd } from '../calls/era'
import { saveDialog, updateDialog } from '../dialogs/cache'
import type { DialogPatch, DialogRecord } from '../dialogs/types'
import type { Id } from '../records'
import { dialogs, messages, state } from '../state'
import { isMine } from './cache'
import type { DialogMessage } from './types'

/** What was read and not reported: messages, each with its conversation if the reading changed its counts. */
let waiting = new Map<number, number>()
/** So long after a failure they go out by themselves, if nothing else is read: longer each time, in milliseconds. */
let patience = 3000
onEraEnd((over) => {
  if (over === 'project') return
  waiting.clear()
  clearTimeout(state.readTimeout ?? undefined)
  state.readTimeout = null
})

/** What the reading of a message changes in its conversation. */
function withoutUnread(
  { id, unreadOne, mentionIds = [] }: DialogRecord,
  read: number,
): DialogPatch | undefined {
  const isFirst = unreadOne === read
  const isMention = mentionIds.includes(read)
  if (!isFirst && !isMention) return undefined
  return {
    id,
    ...(isFirst && { unreadOne: 0 }),
    ...(isMention && { mentionIds: mentionIds.filter((mention) => mention !== read) }),
  }
}

/** A message was read. Reports go out together once the reading rests; without a message, what waits goes out. */
export function dialogMsgRead(message?: DialogMessage) {
  const cached = message && (messages.get(message.id) ?? message)
  if (cached && !cached.readTime && !isMine(cached)) {
    messages.patch(cached.id, { readTime: formatDate() })
    const dialog = dialogs.get(cached.dialogId)
    const change = dialog && withoutUnread(dialog, cached.id)
    if (change) saveDialog(change)
    waiting.set(cached.id, change ? cached.dialogId : (waiting.get(cached.id) ?? 0))
  }
  clearTimeout(state.readTimeout ?? undefined)
  state.readTimeout = setTimeout(report, 50)
}

const arrivedFrom = (dialogId: Id, first: number) => messages.of(dialogId).filter(({ id }) => id >= first)

const markRead = (arrived: readonly DialogMessage[]) => {
  const readTime = formatDate()
  for (const { id } of arrived) if (!messages.get(id)?.readTime) messages.patch(id, { readTime })
}

async function report() {
  state.readTimeout = null
  if (!state.userId || !waiting.size) return
  const reader = state.userId
  const reports = waiting
  waiting = new Map()
  const id = [...reports].map(([id, dialogId]) => ({ id, dialogId }))
  // What arrives while the report is under way has not been read.
  const arrived = id.flatMap(({ id, dialogId }) => (dialogId ? arrivedFrom(dialogId, id) : []))
  try {
    const { data } = await reportRead(id)
    markRead(arrived)
    updateDialog(data)
    patience = 3000
  } catch (failure) {
    console.warn('Read messages will be reported later:', failure)
    if (reader !== state.userId) return
    waiting = new Map([...reports, ...waiting])
    state.readTimeout ??= setTimeout(report, patience)
    patience = Math.min(2 * patience, 300_000)
  }
  if (reader === state.userId) state.readLoadNum++
}

/** Marks a conversation as read or unread by hand. */
export async function dialogMsgMark(
  mark: Parameters<typeof markDialog>[0],
): Promise<CallResult<DialogRecord>> {
  const arrived = mark.after_msgId ? arrivedFrom(mark.dialogId, mark.after_msgId) : []
  const answer = await markDialog(mark)
  markRead(arrived)
  saveDialog(answer.data)
  return answer
}

/** The person saw what the dot on a message points at. */
export async function dialogMsgDot({ id, dot }: DialogMessage): Promise<void> {
  if (!dot) return
  messages.patch(id, { dot: 0 })
  try {
    const { data } = await reportDot(id)
    saveDialog(data)
  } catch (failure) {
    console.warn('The dot of a message was not reported:', failure)
  }
}
