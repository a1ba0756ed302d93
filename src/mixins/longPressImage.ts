import { viewPictures } from '@/platform/device'
import { topic } from '@/platform/events'
import { hideLoading, toast, whileLoading } from '@/platform/feedback'
import { download, upload } from '@/platform/network'
import { push } from '@/platform/pages'
import { planURL } from '@/settings'
import { uploadHeaders } from '@/store/modules/plan'
import type { ApiResult } from '@/utils/request'
import { stillHere } from '@/utils/app'

/** A picture was pressed long, or its sheet is to close. */
export const handleImgLongPressChange = topic<{ isShow: boolean; url: string }>('handleImgLongPressChange')

/** Offers what can be done with a picture; the page carries a `<LongPressImageComponent>`. */
export const handleImgLongPress = (url: string) => handleImgLongPressChange.emit({ isShow: true, url })

/** Opens a new task with the picture at this address as its attachment. */
export async function handleDownloadFile(img: string): Promise<void> {
  const here = stillHere()
  try {
    const uploadImg = await whileLoading(download({ url: img }))
    if (here()) push('/pages/news/task/addTask', { data: { uploadImg, img, planId: '' } })
  } catch {
    toast('异常，请稍后再试')
  }
}

interface SentFile {
  dialogId: number | string
  filePath: string
  onProgress?: (done: number, whole: number) => void
}

/** Sends a file on the phone into a conversation. Rejects with the server's words. */
export async function sendToDialog({ dialogId, filePath, onProgress }: SentFile): Promise<void> {
  const { body } = await upload({
    url: `${planURL}/api/dialog/msg/sendfile`,
    file: filePath,
    field: 'files',
    headers: uploadHeaders(),
    fields: { dialogId, replyId: 0, imageAttachment: 1 },
    onProgress,
  })
  const { code, msg } = (body ?? {}) as Partial<ApiResult>
  if (code !== 200) throw msg || '上传失败'
}

/** The same for a picture, saying by itself when it fails. */
export async function uploadIMage(picture: SentFile): Promise<void> {
  try {
    await sendToDialog(picture)
    hideLoading()
  } catch {
    toast('上传失败')
  }
}

/** Nothing uses this yet: shows a picture in full. */
export const PreviewImage = (url: string, index = 0) => viewPictures([url], index)
