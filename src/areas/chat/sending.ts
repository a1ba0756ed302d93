import { watch } from 'vue'
import { messageError } from '@/functions/modals'
import { pictureTag } from '@/functions/html'
import { bytesToSize, randNum } from '@/functions/values'
import { reasonOf } from '@/platform/feedback'
import { untilOnline } from '@/platform/network'
import { usePlanStore, type DialogMessage, type TextContent } from '@/store/modules/plan'
import { dialogOne } from '@/store/modules/plan/api/dialogs'
import * as calls from '@/store/modules/plan/api/messages'
import { refusalOf } from '@/store/modules/plan/calls/failure'
import { isId, listOf } from '@/store/modules/plan/records'
import { sidesOf } from './measure'
import { add, answer, drop, fail, isEdit, leave, refuse, retry, type Parcel } from './outbox'
import { find, keep, outboxOf, tell, tellElsewhere } from './outboxes'
import { inTurn } from './turns'

/* Texts go out one after the other, and so do files beside them: no warning waits for a video. */

/** How long a message may stand still before the next one of its kind passes it, in milliseconds. */
const patience = { text: 5_000, file: 15_000 }
/** How long messages wait for a network: what is written in a short dead spot goes out in its order. */
const deadSpot = 30_000

/** Sends a message when its turn comes. The turn is over once the message is there, by whatever way. */
function sendInTurn(dialogId: number, id: number, parcel: Parcel, send: () => Promise<void>) {
  const tooLong = new Promise((resolve) => setTimeout(resolve, deadSpot))
  return inTurn(`${parcel.kind} ${dialogId}`, async (pass) => {
    await Promise.race([untilOnline(), tooLong])
    let timer: ReturnType<typeof setTimeout> | undefined
    const stop = watch(
      () => find(dialogId, id),
      (one) => {
        clearTimeout(timer)
        if (one?.parcel !== parcel) return pass()
        // It also changes with each part of a file that is through.
        timer = setTimeout(pass, patience[parcel.kind])
      },
      { immediate: true },
    )
    // An edit waits for the one before it, or the older words might win.
    await inTurn(`message ${id}`, send).finally(stop)
  })
}

/** The conversation and the lists take up what the server says of a message that it has stored. */
export async function received(message: DialogMessage) {
  const plan = usePlanStore()
  await plan.saveDialogMsg(message)
  await plan.saveDialog({ id: message.dialogId, hide: 0 })
  await plan.increaseTaskMsgNum(message)
  await plan.increaseMsgReplyNum(message)
  await plan.updateDialogLastMsg(message)
}

async function sendText(parcel: Parcel & { kind: 'text' }, { dialogId, replyId = 0, id }: DialogMessage) {
  const { text, textType, silence } = parcel
  const target = isEdit(parcel) ? { updateId: id } : { replyId }
  const words = { text, textType, silence: silence ? 'yes' : 'no' } as const
  return (await calls.sendText({ dialogId, ...target, ...words }, { requestId: String(id) })).data
}

function sendFile({ path }: Parcel & { kind: 'file' }, { dialogId, replyId = 0, id }: DialogMessage) {
  const onProgress = (done: number, whole: number) =>
    whole && tell(dialogId, id, { percentage: (100 * done) / whole })
  return calls.sendFile({ dialogId, replyId, imageAttachment: 0, path, onProgress })
}

/** The newest message that a conversation has, also when the app has just started and none has loaded yet. */
async function newestIn(dialogId: number): Promise<number> {
  const plan = usePlanStore()
  const seen = plan.messagesOf(dialogId).at(-1)?.id ?? 0
  const named = plan.dialogById(dialogId)?.lastMsg?.id ?? 0
  return Math.max(seen, named) || ((await dialogOne(dialogId)).data.lastMsg?.id ?? 0)
}

async function deliver(dialogId: number, id: number, parcel: Parcel) {
  /** Somebody may have given it up, or changed the message again. */
  const isWanted = () => find(dialogId, id)?.parcel === parcel
  const message = isWanted() && find(dialogId, id)?.message
  if (!message) return
  try {
    const newest = await newestIn(dialogId)
    if (!isWanted()) return
    keep(dialogId, leave(outboxOf(dialogId), id, newest))
    const data = await (parcel.kind === 'text' ? sendText(parcel, message) : sendFile(parcel, message))
    const edits = isEdit(parcel)
    for (const stored of listOf(data)) {
      if (!edits) keep(dialogId, answer(outboxOf(dialogId), id, stored.id))
      await (edits ? usePlanStore().saveDialogMsg(stored) : received(stored))
      // A file in the chat of a task is attached to it.
      if ('taskId' in stored && isId(stored.taskId)) void usePlanStore().getTaskFiles(stored.taskId)
    }
    if (edits && isWanted()) keep(dialogId, drop(outboxOf(dialogId), id))
  } catch (failure) {
    if (!isWanted()) return
    if (failure instanceof calls.FileRefused && parcel.kind === 'file') {
      messageError(`文件 ${parcel.name} 发送失败，${failure.message}`)
      return keep(dialogId, drop(outboxOf(dialogId), id))
    }
    const refusal = refusalOf(failure)
    const reason = refusal ?? (parcel.kind === 'file' ? reasonOf(failure) : undefined)
    const end = refusal === undefined ? fail : refuse
    keep(dialogId, end(outboxOf(dialogId), id, reason || noAnswer))
    tellElsewhere(message)
  }
}

const noAnswer = '没有收到答复，请检查网络后重试'

/** Higher than any id of the server. */
let nextId = randNum(1_000_000_000, 9_999_999_999)

type Content = Pick<DialogMessage<'text' | 'loading' | 'file'>, 'type' | 'msg'>

/** It stands in the chat at once, and goes out when its turn comes. */
function put(dialogId: number, message: DialogMessage, parcel: Parcel) {
  keep(dialogId, add(outboxOf(dialogId), { message, parcel }))
  return sendInTurn(dialogId, message.id, parcel, () => deliver(dialogId, message.id, parcel))
}

function post(dialogId: number, content: Content, parcel: Parcel, replyId: number) {
  const plan = usePlanStore()
  const message = {
    ...content,
    id: nextId++,
    dialogId,
    userId: plan.userId,
    replyId,
    msg: { ...content.msg, replyData: replyId ? plan.messageById(replyId) : undefined },
  } as DialogMessage
  return { id: message.id, sent: put(dialogId, message, parcel) }
}

/** A text longer than this shows once the server has taken it. */
const long = 5000

export interface Text {
  text: string
  textType?: 'text' | 'md'
  silence?: boolean
}

/** Sends a text, as an answer to a message if one is named. */
export function postText(dialogId: number, { text, textType = 'text', silence }: Text, replyId = 0) {
  const isLong = text.replace(pictureTag, '').length > long
  const content: Content = isLong
    ? { type: 'loading', msg: { type: textType, text: '' } }
    : { type: 'text', msg: { type: textType, text } }
  return post(dialogId, content, { kind: 'text', text, textType, silence }, replyId).sent
}

/** Gives a message new words. It has them at once; those that the server doesn't take say so. */
export function postEdit(dialogId: number, id: number, { text, textType = 'text' }: Text) {
  const plan = usePlanStore()
  const known = plan.messageById(id) ?? { id, dialogId, userId: plan.userId }
  const before = 'msg' in known ? (known.msg as TextContent) : {}
  const msg = { ...before, text, type: textType }
  return put(dialogId, { ...known, type: 'text', msg } as DialogMessage, {
    kind: 'text',
    text,
    textType,
    edits: before.text ?? '',
  })
}

export interface Sendable {
  /** On the phone. */
  path: string
  name: string
  size: number
  type: string
}

const base = 1_024_000
const limitOf = ({ type }: Sendable) => (type.startsWith('image/') ? 10 : 50) * base

/** Sends a picture, a video or another file. */
export function postFile(dialogId: number, file: Sendable, replyId = 0) {
  const { path, size, type } = file
  const isPicture = type.startsWith('image/')
  const name = file.name || (isPicture ? '图片' : '视频')
  if (size > limitOf(file))
    return messageError(`文件 ${name} 太大，不能发送超过${bytesToSize(limitOf(file))}。`)
  const ext = /\.(\w+)$/.exec(name)?.[1]?.toLowerCase() ?? ''
  const content: Content = {
    type: 'file',
    msg: { type: isPicture ? 'img' : 'file', name, size, ext, path, thumb: isPicture ? path : '' },
  }
  const { id, sent } = post(dialogId, content, { kind: 'file', path, name, size }, replyId)
  void sidesOf(path).then((sides) => sides && tell(dialogId, id, sides))
  return sent
}

/** Asks for what came since: a message whose answer got lost is there, and must not be sent a second time. */
async function lookFor(dialogId: number, after: number) {
  const { data } = await calls.latestMessages({ dialogs: [{ id: dialogId, latestId: after }], take: 100 })
  await usePlanStore().saveDialogMsg(listOf(data?.data))
}

export async function sendAgain(dialogId: number, id: number) {
  const one = find(dialogId, id)
  if (!one) return
  const { parcel, after } = one
  keep(dialogId, retry(outboxOf(dialogId), id))
  return sendInTurn(dialogId, id, parcel, async () => {
    try {
      if (after !== undefined) await lookFor(dialogId, after)
    } catch (failure) {
      return keep(dialogId, fail(outboxOf(dialogId), id, refusalOf(failure) ?? noAnswer))
    }
    return deliver(dialogId, id, parcel)
  })
}
