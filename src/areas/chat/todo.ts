import { chooseUsers } from '@/components/person/UserSelect/open'
import { messageSuccess } from '@/functions/modals'
import { openOverlay } from '@/platform/overlay'
import { usePlanStore, type DialogMessage, type DialogTodo } from '@/store/modules/plan'
import type { Chat } from './chat'
import { mentionedIn } from './markup'
import { setTodo } from './operations'
import TodoSheet from './TodoSheet.vue'
import TodoView from './TodoView.vue'

/** Who is likely to be asked: oneself, the other of a chat of two, and those whom the message mentions. */
export function likely(
  message: DialogMessage,
  userId: number,
  { bot, dialogUser }: Pick<NonNullable<Chat['dialog']['value']>, 'bot' | 'dialogUser'> = {},
): number[] {
  const peer = !bot && dialogUser ? [dialogUser.userId] : []
  const mentioned = message.type === 'text' ? mentionedIn(message.msg.text ?? '') : []
  return [...new Set([userId, ...peer, ...mentioned])].sort((a, b) => a - b)
}

/** Asks who is to do what a message says. */
export const askForTodo = (chat: Chat, message: DialogMessage) =>
  openOverlay(TodoSheet, {
    message,
    people: likely(message, usePlanStore().userId, chat.dialog.value),
  }).result

/** Asks who else is to do what a message asks for. */
export const addToTodo = ({ id, dialogId }: DialogMessage, userIds: readonly number[]) =>
  chooseUsers({ title: '选择指定成员', dialogId }, userIds, async (chosen) =>
    messageSuccess(await setTodo(dialogId, { type: 'user', userIds: chosen.map(Number), msgId: id })),
  )

/** Shows what a message asks of the person. */
export const openTodo = (chat: Chat, todo: DialogTodo) => openOverlay(TodoView, { chat, todo }).result
