import { modal } from '@/platform/feedback'
import { useAsk } from '@/platform/pages'

/** Returns what has somebody take the photo of a face. `receive` gets its local path, and removes the file. */
export function useFacePhoto(receive: (photo: string) => unknown): () => Promise<void> {
  const openCamera = useAsk('/pages/camera/index', receive)
  return async () => {
    const { confirmed } = await modal({
      title: '提示',
      content: '抓拍人脸时请选择纯色背景，该照片将用于人脸识别',
      showCancel: false,
    })
    if (confirmed) openCamera()
  }
}
