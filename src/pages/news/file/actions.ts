/*
 * Carries out what a person picks for a stored file: downloading, copying, leaving a share,
 * deleting and sending on. Each action calls the server first and changes the store after it
 * agreed, so a refusal leaves the phone's list as it was. Copying and downloading catch their
 * failures here, while the others let them reject out of the callback that they hand to the
 * dialog.
 */
import { chooseUsers } from '@/components/person/UserSelect/open'
import { apiUrl } from '@/functions/addresses'
import { messageError, messageSuccess, modalConfirm, modalError, toldOf, whyOf } from '@/functions/modals'
import { getFileName } from '@/functions/values'
import { openDocument } from '@/platform/device'
import { whileLoading } from '@/platform/feedback'
import { isLost } from '@/platform/network'
import { refreshPages } from '@/platform/pages'
import { downUrl, usePlanStore, type FileRecord } from '@/store/modules/plan'
import { copyFile, deleteFiles, leaveFile } from '@/store/modules/plan/api/files'
import { sendStoredFile } from '@/store/modules/plan/api/messages'
import { listOf } from '@/store/modules/plan/records'
import { targetsOf } from '@/areas/chat/forward'

/* What is done with single files. Each tells by itself what goes wrong. */

export async function download(file: FileRecord) {
  const address = downUrl(apiUrl(`file/content?id=${file.id}&down=yes`))
  try {
    await whileLoading(openDocument(address, getFileName(file)), '下载中...')
  } catch (failure) {
    messageError(toldOf(failure, '下载失败'))
  }
}

export async function copy({ id }: FileRecord) {
  const plan = usePlanStore()
  try {
    const { data } = await copyFile(id)
    await plan.saveFile(listOf(data))
  } catch (failure) {
    // Such a failure has the pages refreshed too, besides being told.
    if (isLost(failure)) refreshPages()
    void modalError(toldOf(failure))
  }
}

export const leaveShare = ({ id, name }: FileRecord) =>
  modalConfirm({
    content: `你确定要退出【${name}】共享成员吗？`,
    async onOk() {
      messageSuccess((await leaveFile(id)).msg)
      // Comes after the server's answer: if leaving fails, this line isn't reached and the file
      // stays listed.
      await usePlanStore().forgetFile(id)
    },
  })

/** Asks, and removes files with all that lies in them. The question stays while that fails. */
export const remove = (files: readonly FileRecord[], what: string) =>
  modalConfirm({
    content: `你确定要删除 ${what} 吗？`,
    async onOk() {
      // All ids go out in one request and are forgotten together afterwards.
      const ids = files.map(({ id }) => id)
      await deleteFiles(ids).catch((failure) => {
        // A failure that `isLost` picks out passes through unchanged. Any other is turned into a
        // text with the reason, or "未知错误" in its place.
        throw isLost(failure) ? failure : `删除失败：${whyOf(failure, '未知错误')}`
      })
      await usePlanStore().forgetFile(ids)
    },
  })

/** Sends a file into chats. The choice stays until that worked. */
export const send = ({ id }: FileRecord) =>
  chooseUsers(
    { title: '转发', multipleMax: 50, showSelectAll: false, showDialog: true },
    [],
    async (chosen) => {
      // The throw rejects the callback, so an empty choice counts as a failure and nothing is
      // sent.
      if (!chosen.length) throw '请选择转发对话或成员'
      const plan = usePlanStore()
      // Conversations and people can be chosen side by side; the server takes them as two lists.
      const { dialogids: dialogIds, userIds } = targetsOf(chosen)
      const { data, msg } = await sendStoredFile({ dialogIds, userIds, fileId: id })
      // The new messages are stored first, then the same ones update the last message of their
      // conversations.
      await plan.saveDialogMsg(listOf(data?.msgs))
      await plan.updateDialogLastMsg(listOf(data?.msgs))
      messageSuccess(msg || '发送成功')
    },
  )
