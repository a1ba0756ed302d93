import { formatMsgBasic } from '@/functions/addresses'
import { getTextImagesInfo } from '@/functions/html'
import { messageError, messageSuccess, modalConfirm, modalError, toldOf, whyOf } from '@/functions/modals'
import { bytesToSize } from '@/functions/values'
import { openDocument, saveToAlbum, viewPictures, viewVideo } from '@/platform/device'
import { actionSheet, toast, whileLoading } from '@/platform/feedback'
import { download } from '@/platform/network'
import { push } from '@/platform/pages'
import { downUrl, usePlanStore, type DialogMessage } from '@/store/modules/plan'
import { tickEntry } from '@/store/modules/plan/api/messages'
import { taskOne } from '@/store/modules/plan/api/tasks'
import { listOf } from '@/store/modules/plan/records'
import { stillHere } from '@/utils/app'
import type { Chat } from '../chat'
import { whileBusy } from '../operations'
import { isEdit, type Outgoing } from '../outbox'
import { giveUp } from '../outboxes'
import { sendAgain } from '../sending'

/* What a tap on a message's content opens. */

/** Opens a task's page, once the server has said that it can be shown. */
export async function openTask(taskId: string) {
  const here = stillHere()
  try {
    await whileLoading(taskOne({ archived: 'all', taskId }), '加载中')
    if (here()) push('/pages/news/task/details', { detailInfoId: taskId })
  } catch (failure) {
    toast(whyOf(failure), { duration: 2000 })
  }
}

const pictureEndings = /^(jpe?g|webp|gif|png)$/i

/** The pictures of the chat, in their order. */
const gallery = (messages: readonly DialogMessage[]) =>
  messages.flatMap((message) => {
    if (message.type === 'file')
      return pictureEndings.test(message.msg.ext ?? '') && message.msg.path ? [message.msg.path] : []
    const text = message.type === 'text' ? (message.msg.text ?? '') : ''
    return /<img\s[^<>]*browse/i.test(text) ? getTextImagesInfo(text).map(({ src }) => src) : []
  })

/** Opens a picture among all those of the chat, a video by itself. */
export function viewFile(chat: Chat, { msg }: DialogMessage<'file'>) {
  const path = formatMsgBasic(msg.path ?? '')
  if (msg.ext === 'mp4') return void viewVideo(path, msg.name)
  const pictures = gallery(chat.messages.value)
  void (pictures.includes(path) ? viewPictures(pictures, path) : viewPictures([path]))
}

/** The box before an entry ends about there, in pixels. */
const box = 18

/** The sender of a list ticks its entries. */
async function tick({ id, dialogId }: DialogMessage, entry: HTMLElement, content: Element) {
  const plan = usePlanStore()
  const before = entry.dataset.list
  const checked = before === 'checked' ? 0 : 1
  const index = [...content.querySelectorAll(entry.tagName)].indexOf(entry)
  entry.dataset.list = checked ? 'checked' : 'unchecked'
  try {
    const { data } = await whileBusy(id, () => tickEntry({ dialogId, msgId: id, index, checked }))
    await plan.saveDialogMsg(data)
  } catch (failure) {
    entry.dataset.list = before
    void modalError(toldOf(failure))
  }
}

/** A tap on something in a text: a picture, a task, an approval or the box of a list's entry. */
export function tapText(chat: Chat, message: DialogMessage<'text'>, event: MouseEvent) {
  const { target, currentTarget: content } = event
  if (!(target instanceof HTMLElement) || !(content instanceof Element)) return
  const approval = target.closest('.open-approve-details')?.getAttribute('data-id')
  if (approval) return push('/pages_examine/detail', { id: approval })
  const task = target.closest('.task')?.getAttribute('data-id')
  if (task) return openTask(task)
  if (target instanceof HTMLImageElement) {
    const own = [...content.querySelectorAll('img')].map(({ src }) => src)
    const all = target.classList.contains('browse') ? gallery(chat.messages.value) : own
    return viewPictures(all.includes(target.src) ? all : own, target.src)
  }
  const entry = target.closest<HTMLElement>('[data-list]')
  const isOwn = message.userId === usePlanStore().userId
  // The box stands before the entry's text.
  if (entry && isOwn && event.clientX - entry.getBoundingClientRect().left < box)
    return tick(message, entry, content)
}

/** Asks whether to save a file, and opens it then. */
export function downloadFile({ msg }: DialogMessage<'file'>) {
  const { name = '文件', size = 0, ext, path = '' } = msg
  const url = downUrl(formatMsgBasic(path))
  const isVideo = ext === 'mp4'
  const save = async () => {
    if (isVideo) {
      if (await saveToAlbum(url, name)) messageSuccess('保存成功')
      return
    }
    const kept = await download({ url, name })
    messageSuccess(`已保存到 ${name}`)
    setTimeout(() => openDocument(kept, name).catch((failure) => messageError(toldOf(failure))), 500)
  }
  return modalConfirm({
    title: '下载文件',
    content: `${name} (${bytesToSize(size)})`,
    onOk: () => save().catch(() => messageError('下载失败')),
  })
}

/** A message was not sent: it can be sent again, written anew, or given up. Going back leaves it as it is. */
export async function offerAgain({ writing }: Chat, { message, parcel, failure = '', after }: Outgoing) {
  const { id, dialogId } = message
  const again = () => void sendAgain(dialogId, id)
  const change = () => {
    giveUp(dialogId, id)
    if (message.type !== 'text') return
    if (isEdit(parcel)) writing.edit(message)
    else writing.takeBack(message)
  }
  // What the server may have would stand there twice, and words that are being changed are none to add to.
  const canChange = after === undefined && message.type === 'text' && !writing.editedId.value
  const actions = [
    { name: '重新发送', act: again },
    ...(canChange ? [{ name: '重新编辑', act: change }] : []),
    { name: '取消发送', color: 'var(--danger)', act: () => giveUp(dialogId, id) },
  ]
  const choice = await actionSheet({ title: `发送失败：${failure}`, actions })
  if (choice !== undefined) actions[choice]?.act()
}

/** Opens the folder that a file mentioned in a message lies in. */
export async function showFile(link: string) {
  try {
    const { data } = await usePlanStore().searchFiles({ link })
    const [file, another] = listOf(data)
    if (!file || another) return messageError('没有找到这个文件')
    push('/pages/news/file/index', { pid: file.pid ?? 0, id: file.id })
  } catch (failure) {
    void modalError(toldOf(failure))
  }
}

/** A file that a text names opens here; any other link leads out of the app. */
export function tapFile(event: MouseEvent) {
  const link = event.target instanceof Element && event.target.closest('a')
  if (!link || !link.matches('.mention.file')) return
  event.preventDefault()
  event.stopPropagation()
  void showFile(link.href)
}
