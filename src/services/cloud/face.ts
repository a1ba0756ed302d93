import { http } from '@/platform/network'
import { forThisLogin } from '@/session'
import { faceURL } from '@/settings'
import { asForm } from './call'

interface FaceMatchResult {
  人脸比对实体信息?: { 人脸相似度: number | string }[]
}

/** Whether a reply says that both pictures show one person: by its first entry, and by more than 70. */
export function isMatch(reply: unknown): boolean {
  const entries = (reply as FaceMatchResult | null)?.人脸比对实体信息
  return Array.isArray(entries) && Number(entries[0]?.人脸相似度) > 70
}

/** Whether two pictures, each by its web address, show the same face. */
export async function faceMatch(photo: string, reference: string): Promise<boolean> {
  const { body } = await forThisLogin(
    http({
      url: `${faceURL}/ai_market/ai_face/ai_face_match_n_vs_m/v1`,
      method: 'POST',
      headers: asForm,
      reads: true,
      data: { IMAGE_A: photo, IMAGE_B: reference, IMAGE_TYPE_A: '1', IMAGE_TYPE_B: '1' },
    }),
  )
  return isMatch(body)
}
