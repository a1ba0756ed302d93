import { modal } from '@/platform/feedback'
import { ask } from '@/platform/pages'

/** Has somebody take the photo of a face, and answers with its local path. None when they left it. */
export async function takeFacePhoto(): Promise<string | undefined> {
  const { confirmed } = await modal({
    title: '提示',
    content: '抓拍人脸时请选择纯色背景，该照片将用于人脸识别',
    showCancel: false,
  })
  return confirmed ? ask<string>('/pages/camera/index') : undefined
}
