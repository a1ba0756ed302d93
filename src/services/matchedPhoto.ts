import { reasonOf, toast, whileLoading } from '@/platform/feedback'
import { uploadPhoto, type PhotoPlace } from '@/utils/api/photos'
import { faceMatch } from './cloud'

/**
 * Sends the photo of a face and answers with its address, if it shows the same person as the reference, which a server
 * has. Otherwise it says so.
 */
export async function matchedPhoto(
  photo: string,
  reference: string,
  place?: PhotoPlace,
): Promise<string | undefined> {
  try {
    const address = await whileLoading(uploadPhoto(photo, place), '上传中...', { mask: true })
    if (await whileLoading(faceMatch(address, reference), '正在比对，请稍后！', { mask: true }))
      return address
  } catch (failure) {
    // Whoever hears no answer can just take another photo, without a look whether this one arrived.
    throw reasonOf(failure)
  }
  toast('比对失败', { duration: 2000, mask: true })
  return undefined
}
