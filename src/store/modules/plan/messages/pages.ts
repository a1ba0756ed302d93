import { isJson } from '@/functions/values'
import { formatDate } from '@/functions/times'
import { latestMessages, messageList, type MessagePage, type MessageQuery } from '../api/messages'
import type { CallResult } from '../calls/call'
import { hearTime } from '../calls/clock'
import { isRunning, settled, sharing } from '../calls/era'
import { CallFailure, parameterError } from '../calls/failure'
import { saveDialog } from '../dialogs/cache'
import { saveDialogMsgTop, saveDialogTodo } from '../dialogs/todos'
import { dialogMsgKeep } from '../dialogs/views'
import { isId, listOf, sameId } from '../records'
import { messages, state, todos } from '../state'
import { whenPersonKnown } from '../users/person'
import { saveDialogMsg } from './cache'
import type { DialogMessage } from './types'

export interface PageOptions {
  /** Lets go of the conversation's messages first. */
  clear_before?: boolean
  /** Run around the change of the cache. */
  save_before?: () => void
  save_after?: () => void
  spinner?: boolean | number
}

/** The whole conversation's newest messages: what the cache has beside them is gone on the server. */
const isNewest = ({ msgId, msgType, prevId, nextId, positionId }: MessageQuery) =>
  !isId(msgId) && !msgType && !prevId && !nextId && !positionId

/** The neighbours in a part of the conversation are not those in the whole. */
const withoutNeighbours = ({ prevId: _, nextId: __, ...message }: DialogMessage) => message as DialogMessage

function keepPage(query: MessageQuery, page: MessagePage) {
  const { time, dialog, todo, top } = page
  const list = listOf(page.list)
  if (time) hearTime(time * 1000)
  const { dialogId, prevId, nextId } = query
  if (isJson(dialog)) {
    if (isNewest(query) && time) {
      const sent = new Set(list.map(({ id }) => String(id)))
      const since = formatDate(undefined, time)
      const isGone = ({ id, createTime }: DialogMessage) =>
        !sent.has(String(id)) && createTime && createTime < since
      for (const message of messages.of(dialogId)) if (isGone(message)) messages.delete(message.id)
    }
    saveDialog(dialog)
  }
  if (todo) {
    todos.retain((entry) => !sameId(entry.dialogId, dialogId))
    saveDialogTodo(todo)
  }
  if (isJson(top)) saveDialogMsgTop(top)
  const isPart = isId(query.msgId) || query.msgType
  saveDialogMsg(isPart ? list.map(withoutNeighbours) : list)
  if (isPart) return

  // The page on that side is there now.
  const asker = messages
    .of(dialogId)
    .find((message) => (prevId && message.prevId === prevId) || (nextId && message.nextId === nextId))
  if (asker) messages.patch(asker.id, prevId ? { prevId: 0 } : { nextId: 0 })
}

async function loadPage(query: MessageQuery & PageOptions) {
  const { clear_before, save_before, save_after, spinner, ...ask } = query
  await whenPersonKnown(messages)
  if (clear_before) messages.of(ask.dialogId).forEach(({ id }) => messages.delete(id))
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
  }
}
