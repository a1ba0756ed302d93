import { viewPictures } from '@/platform/device'
import { topic } from '@/platform/events'
import { hideLoading, toast, whileLoading } from '@/platform/feedback'
import { download } from '@/platform/network'
import { push } from '@/platform/pages'
import { sendFile } from '@/store/modules/plan/api/messages'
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

/** Sends a picture on the phone into the chat of a task, and says by itself when that fails. */
export async function uploadIMage({ dialogId, filePath }: { dialogId: number | string; filePath: string }) {
  try {
    await sendFile({ dialogId, replyId: 0, imageAttachment: 1, path: filePath })
    hideLoading()
  } catch {
    toast('上传失败')
  }
}

/** Nothing uses this yet: shows a picture in full. */
export const PreviewImage = (url: string, index = 0) => viewPictures([url], index)
