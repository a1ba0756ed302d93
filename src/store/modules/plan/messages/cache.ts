import { execMainCacheJudge } from '@/functions/once'
import { latestOf } from '../calls/latest'
import { saveDialog } from '../dialogs/cache'
import { listOf, sameId, type Id } from '../records'
import { dialogs, messages, state, tasks, todos, tops, withdrawn } from '../state'
import { audioPlay } from './audio'
import { takeNews } from './early'
import { mergeMessage } from './merge'
import type { DialogMessage, MessagePatch } from './types'

export const isMine = ({ userId }: MessagePatch) => sameId(userId, state.userId)

/** An unread message that nobody looks at moves the place where unread messages begin. */
function noteUnread(message: DialogMessage) {
  const dialog = dialogs.get(message.dialogId)
  if (!dialog) return
  const { id, unreadOne, lastMsg } = dialog
  const isOpen = state.dialogIns.some((view) => sameId(view.dialogId, id))
  const first = unreadOne ? Math.min(unreadOne, message.id) : message.id
  const starts = !message.readTime && !isMine(message) && !isOpen && first !== unreadOne
  const isLast = lastMsg && sameId(lastMsg.id, message.id)
  if (starts || isLast) {
    saveDialog({
      id,
      ...(starts && { unreadOne: first }),
      ...(isLast && { lastMsg: mergeMessage(lastMsg, message) }),
    })
  }
}

export function saveDialogMsg(arriving: MessagePatch | readonly MessagePatch[]) {
  for (const next of latestOf('message', listOf(arriving), messages.get, saveDialogMsg)) {
    if (withdrawn.has(String(next.id))) continue
    const arrived = mergeMessage(messages.get(next.id), next)
    const news = takeNews(next.id)
    const message = news ? mergeMessage(arrived, news) : arrived
    messages.set(message)
    noteUnread(message)
  }
}

/** Removes withdrawn messages with what hangs on them. */
export function forgetDialogMsg(gone: Id | readonly Id[]) {
  for (const id of listOf(gone)) {
    withdrawn.add(String(id))
    todos.retain((todo) => !sameId(todo.msgId, id))
    tops.retain((top) => !sameId(top.id, id))
    const message = messages.get(id)
    if (!message) continue
    decrementMsgReplyNum(message)
    if (message.type === 'record' && message.msg.path === state.audioPlaying) audioPlay()
    messages.delete(id)
    // Or it would look as if one were missing there.
    const next = messages.of(message.dialogId).find(({ prevId }) => prevId === message.id)
    if (next) messages.patch(next.id, { prevId: message.prevId })
  }
}

const countReply = (name: string, step: number) => (message: DialogMessage) => {
  const parent = message.replyId ? messages.get(message.replyId) : undefined
  if (parent && !execMainCacheJudge(`${name}:${message.id}`))
    messages.patch(parent.id, { replyNum: (parent.replyNum ?? 0) + step })
}

/** A message counts once as an answer, however often it arrives. */
export const increaseMsgReplyNum = countReply('increaseMsgReplyNum', 1)
export const decrementMsgReplyNum = countReply('decrementMsgReplyNum', -1)

/** A message counts once for the task whose conversation it is in. */
export function increaseTaskMsgNum(message: DialogMessage) {
  const task = tasks.list.value.find(({ dialogId }) => dialogId && sameId(dialogId, message.dialogId))
  if (task && !execMainCacheJudge(`increaseTaskMsgNum:${message.id}`))
    tasks.patch(task.id, { msgNum: (task.msgNum ?? 0) + 1 })
}
