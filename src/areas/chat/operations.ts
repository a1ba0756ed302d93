import { formatDate } from '@/functions/times'
import { messageError, messageSuccess, messageWarning, modalConfirm, toldOf } from '@/functions/modals'
import { usePlanStore, type DialogMessage, type DialogTodo } from '@/store/modules/plan'
import * as calls from '@/store/modules/plan/api/messages'
import { isSet } from '@/store/modules/plan/records'
import { giveUp } from './outboxes'
import { received } from './sending'

/* What can be done with a message. Each shows by itself what goes wrong. */

/** The row of a message shows that something runs with it, once that takes long. */
export async function whileBusy<T>(id: number, work: () => Promise<T>): Promise<T> {
  const plan = usePlanStore()
  const key = `msg-${id}`
  void plan.setLoad({ key, delay: 600 })
  try {
    return await work()
  } finally {
    void plan.cancelLoad(key)
  }
}

async function takeLine(line: DialogMessage | null | undefined) {
  const plan = usePlanStore()
  if (!line) return
  await plan.saveDialogMsg(line)
  await plan.updateDialogLastMsg(line)
}

/** Marks a message, or sets or cancels what it asks for. */
async function change(msgId: number, act: () => ReturnType<typeof calls.setTodo>): Promise<string> {
  const plan = usePlanStore()
  const answer = await whileBusy(msgId, act)
  if (answer.data?.update) await plan.saveDialogMsg(answer.data.update)
  await takeLine(answer.data?.add)
  return answer.msg
}

export const toggleTag = ({ id, tag }: DialogMessage) =>
  change(id, () => (isSet(tag) ? calls.unmarkMessage(id) : calls.markMessage(id))).catch((failure) =>
    messageError(toldOf(failure)),
  )

/** Asks first; the question closes whatever comes of it. */
const confirmed = (content: string, act: () => Promise<unknown>, title = '提示') =>
  modalConfirm({
    title,
    content,
    onOk: () => act().then(undefined, (failure) => messageWarning(toldOf(failure))) as Promise<void>,
  })

export const withdraw = ({ id, dialogId }: DialogMessage) =>
  confirmed(
    '确定撤回此信息吗？',
    async () => {
      const plan = usePlanStore()
      await calls.withdrawMessage(id)
      messageSuccess('消息已撤回')
      // New words that are still under way have nowhere to go.
      giveUp(dialogId, id)
      await plan.forgetDialogMsg(id)
    },
    '提示！',
  )

async function togglePin({ id, dialogId }: DialogMessage) {
  const plan = usePlanStore()
  try {
    const { data } = await whileBusy(id, () => calls.pinMessage(id))
    if (data?.update) await plan.saveDialog(Object.assign(data.update, { id: dialogId }))
    const { topMsgId } = plan.dialogById(dialogId) ?? {}
    const pinned = topMsgId ? plan.messageById(topMsgId) : undefined
    if (pinned) await plan.saveDialogMsgTop(pinned)
    await takeLine(data?.add)
  } catch (failure) {
    messageError(toldOf(failure))
  }
}

/** Pins a message to the top of its conversation, or asks whether to take it from there. */
export function pin(message: DialogMessage) {
  const isPinned = usePlanStore().dialogById(message.dialogId)?.topMsgId === message.id
  return isPinned ? confirmed('您确定要取消置顶吗?', () => togglePin(message)) : togglePin(message)
}

/* What a message asks for */

export async function setTodo(dialogId: number, asked: calls.Asked): Promise<string> {
  try {
    return await change(asked.msgId, () => calls.setTodo(asked))
  } finally {
    void usePlanStore().getDialogTodo(dialogId)
  }
}

export const cancelTodo = ({ id, dialogId }: DialogMessage) =>
  confirmed('你确定取消待办吗？', async () => {
    try {
      await change(id, () => calls.cancelTodo({ type: 'user', userIds: [], msgId: id }))
    } finally {
      void usePlanStore().getDialogTodo(dialogId)
    }
  })

/** The person has done what a message asked for. */
export async function finishTodo({ id, dialogId }: DialogTodo) {
  const plan = usePlanStore()
  const { data } = await calls.finishTodo(id)
  await plan.saveDialogTodo({ id, doneTime: formatDate() } as DialogTodo)
  const open = plan.dialogTodos.filter((todo) => todo.dialogId === dialogId && !todo.doneTime)
  await plan.saveDialog({ id: dialogId, todoNum: open.length })
  if (data?.add) await received(data.add)
  if (!open.length) await plan.getDialogTodo(dialogId)
}

/* Reactions */

/** The server reads each unit of a sign that is no plain letter as "%" or "/u" and its number. */
const escapeSymbol = (symbol: string) =>
  symbol.replace(/[^]/g, (unit) => {
    const code = unit.charCodeAt(0)
    const number = code.toString(16).toUpperCase()
    if (/[A-Za-z0-9@*_+\-./]/.test(unit)) return unit
    return code < 256 ? `%${number.padStart(2, '0')}` : `/u${number.padStart(4, '0')}`
  })

/** Joins in a reaction, or takes one's own back. */
export async function react(msgId: number, symbol: string) {
  const plan = usePlanStore()
  void plan.saveEmoji(symbol)
  try {
    const { data } = await whileBusy(msgId, () => calls.reactTo({ msgId, symbol: escapeSymbol(symbol) }))
    await plan.saveDialogMsg(data)
  } catch (failure) {
    messageError(toldOf(failure))
  }
}
