import { isJson } from '@/functions/values'
import { formatDate } from '@/functions/times'
import { latestMessages, messageList, type MessagePage, type MessageQuery } from '../api/messages'
import type { CallResult } from '../calls/call'
import { hearTime } from '../calls/clock'
import { isRunning, settled, sharing } from '../calls/era'
import { CallFailure, parameterError } from '../calls/failure'
import { saveDialog } from '../dialogs/cache'
import { saveDialogMsgTop, saveDialogTodo } from '../dialogs/todos'
import { dialogMsgKeep, keepNewest, openViews } from '../dialogs/views'
import { isId, listOf, sameId } from '../records'
import { messages, state, todos } from '../state'
import { whenPersonKnown } from '../users/person'
import { saveDialogMsg } from './cache'
import { holds, stretchOf } from './stretches'
import type { DialogMessage } from './types'

export interface PageOptions {
  /** Lets go of the conversation's messages first, unless another view shows them, too. */
  clear_before?: boolean
  /** Run around the change of the cache. */
  save_before?: () => void
  save_after?: () => void
  spinner?: boolean | number
}

/** Of its stretch, a page of the whole conversation has all that the server has: anything else is gone there. */
function dropGone(query: MessageQuery, list: readonly DialogMessage[], time: number) {
  const stretch = stretchOf(query, list)
  const sent = new Set(list.map(({ id }) => String(id)))
  const since = formatDate(undefined, time)
  for (const { id, createTime } of messages.of(query.dialogId))
    if (holds(stretch, id) && !sent.has(String(id)) && createTime && createTime < since) messages.delete(id)
}

function keepPage(query: MessageQuery, page: MessagePage) {
  const { time, dialog, todo, top } = page
  const list = listOf(page.list)
  if (time) hearTime(time * 1000)
  const { dialogId, msgId, msgType } = query
  if (isJson(dialog)) {
    if (time && !isId(msgId) && !msgType) dropGone(query, list, time)
    saveDialog(dialog)
  }
  if (todo) {
    todos.retain((entry) => !sameId(entry.dialogId, dialogId))
    saveDialogTodo(todo)
  }
  if (isJson(top)) saveDialogMsgTop(top)
  saveDialogMsg(list)
}

async function loadPage(query: MessageQuery & PageOptions) {
  const { clear_before, save_before, save_after, spinner, ...ask } = query
  await whenPersonKnown(messages)
  if (clear_before && openViews(ask.dialogId).length < 2)
    messages.of(ask.dialogId).forEach(({ id }) => messages.delete(id))
  const answer = await messageList({ ...ask, size: dialogMsgKeep }, { spinner })
  save_before?.()
  if (isJson(answer.data)) keepPage(ask, answer.data)
  save_after?.()
  return answer
}

/** Pages of one view of a conversation come one after the other. */
const viewOf = ({ dialogId, msgId, msgType }: MessageQuery) =>
  `messages ${dialogId} ${msgId ?? 0} ${msgType ?? ''}`

/** Loads a page of a conversation. While the same view of it loads, a further call rejects. */
export async function getDialogMsgs(
  query: MessageQuery & PageOptions,
): Promise<CallResult<MessagePage | null>> {
  const view = viewOf(query)
  if (isRunning(view)) throw new CallFailure(-1, 'Loading')
  return sharing(view, () => loadPage(query))
}

/** The same for whoever can wait until it is their turn. */
export async function getDialogMsgsInTurn(query: MessageQuery & PageOptions) {
  const view = viewOf(query)
  while (isRunning(view)) await settled(view)
  return getDialogMsgs(query)
}

/** Loads the latest messages of conversations ahead, a few conversations at a time. */
export async function getDialogLatestMsgs(dialogIds: readonly number[]): Promise<void> {
  if (!state.userId) throw parameterError()
  for (let at = 0; at < dialogIds.length; at += 5) {
    const asked = dialogIds.slice(at, at + 5).map((id) => ({ id, latestId: messages.of(id).at(-1)?.id ?? 0 }))
    const { data } = await latestMessages({ dialogs: asked, take: dialogMsgKeep })
    saveDialogMsg(listOf(data?.data))
    // More may have come than these.
    for (const { id } of asked) keepNewest(id)
  }
}
