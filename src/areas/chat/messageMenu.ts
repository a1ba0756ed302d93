import { messageError, messageSuccess, toldOf } from '@/functions/modals'
import { copyText, saveToAlbum } from '@/platform/device'
import { actionSheet } from '@/platform/feedback'
import { usePlanStore, type DialogMessage } from '@/store/modules/plan'
import { isSet } from '@/store/modules/plan/records'
import type { Chat } from './chat'
import { forward } from './forward'
import { copiesOf, operationsOf, type Copy, type Operation } from './menu'
import { cancelTodo, pin, toggleTag, withdraw } from './operations'
import { showFile } from './rows/taps'
import { askForTodo } from './todo'

async function copy(entry: Copy) {
  if (entry.type === 'file') return showFile(entry.link)
  try {
    // Its address is the author's choice, and could name a call: it is saved as it is shown, without the login.
    if (entry.type !== 'picture') {
      await copyText(entry.value)
      messageSuccess('已复制')
    } else if (await saveToAlbum(entry.value)) messageSuccess('保存成功')
  } catch (failure) {
    messageError(toldOf(failure))
  }
}

function reply({ writing, dialog }: Chat, message: DialogMessage) {
  const plan = usePlanStore()
  const author = plan.userById(message.userId)
  // In a chat of two, everybody knows who is meant.
  const isCalled = dialog.value?.type === 'group' && message.userId !== plan.userId && !author?.bot
  writing.reply(
    message,
    isCalled && author?.nickname ? { id: message.userId, name: author.nickname } : undefined,
  )
}

/** Offers what can be done with a message, and does it. Answers whether the text box is wanted now. */
export async function offerOperations(chat: Chat, message: DialogMessage, pressed: Element | null) {
  const plan = usePlanStore()
  const operations = operationsOf(message, {
    userId: plan.userId,
    msgId: chat.msgId,
    topMsgId: chat.dialog.value?.topMsgId,
    isMute: chat.isMute.value,
  })
  const copies = copiesOf(message, pressed, String(getSelection() ?? ''))
  if (!operations.length && !copies.length) return false
  const actions = [...operations, ...copies].map(({ label }) => ({ name: label }))
  const choice = await actionSheet({ actions })
  if (choice === undefined) return false
  const copied = copies[choice - operations.length]
  if (copied) {
    await copy(copied)
    return false
  }

  const act: Record<Operation, () => unknown> = {
    reply: () => reply(chat, message),
    update: () => message.type === 'text' && chat.writing.edit(message),
    forward: () => forward(chat, message),
    withdraw: () => withdraw(message),
    tag: () => toggleTag(message),
    todo: () => (isSet(message.todo) ? cancelTodo(message) : askForTodo(chat, message)),
    top: () => pin(message),
  }
  const type = operations[choice]?.type
  if (type) void act[type]()
  return type === 'reply' || type === 'update'
}
