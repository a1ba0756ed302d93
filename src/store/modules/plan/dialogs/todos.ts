import { isJson } from '@/functions/values'
import { pinnedMessage, todoList } from '../api/messages'
import type { DialogMessage } from '../messages/types'
import { isId, listOf, sameId, type Id } from '../records'
import { todos, tops } from '../state'
import { updateDialog } from './cache'
import type { DialogTodo } from './types'

export function saveDialogTodo(arriving: DialogTodo | readonly DialogTodo[]) {
  for (const todo of listOf(arriving)) todos.set({ ...todos.get(todo.id), ...todo })
}

/** What messages ask of the person, in one conversation or, with 0, in all. */
export async function getDialogTodo(dialogId: Id): Promise<void> {
  try {
    const { data } = await todoList(dialogId)
    if (isId(dialogId)) {
      updateDialog({ id: dialogId, todoNum: listOf(data).length })
      todos.retain((todo) => !sameId(todo.dialogId, dialogId))
    }
    saveDialogTodo(data)
  } catch (failure) {
    console.warn('No to-dos:', failure)
  }
}

/** A conversation has at most one pinned message. */
export function saveDialogMsgTop(arriving: DialogMessage | readonly DialogMessage[]) {
  for (const message of listOf(arriving)) tops.set(message)
}

export async function getDialogMsgTop(dialogId: Id): Promise<void> {
  try {
    const { data } = await pinnedMessage(dialogId)
    if (isJson(data)) saveDialogMsgTop(data)
  } catch (failure) {
    console.warn('No pinned message:', failure)
  }
}
