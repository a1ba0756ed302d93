/*
 * Turns a stored photo into base64, posts it as a form and picks name, code and address out of the
 * reply by their places.
 */
import { dataAddress, readFile } from '@/platform/files'
import { http } from '@/platform/network'
import { forThisLogin } from '@/session'
import { licenceURL } from '@/settings'
import { asForm } from './call'

export interface Licence {
  name: string
  /** The unified social credit code. */
  code: string
  address: string
}

interface Reply {
  cardsinfo?: { items?: { content?: string }[] }[]
}

/** Reads a business licence from its photo, given by its local path. */
export async function readLicence(path: string): Promise<Licence> {
  const photo = await readFile(path)
  if (!photo) throw '照片已不在手机上，请重新选择'
  // Only what follows the comma is sent: `data:image/jpeg;base64,cGhvdG8=` becomes `cGhvdG8=`.
  const img = (await dataAddress(photo)).replace(/^.*,/, '')
  const { body } = await forThisLogin(
    http({
      url: `${licenceURL}/api/recoglenliu.do`,
      method: 'POST',
      headers: asForm,
      reads: true,
      data: { img },
    }),
  )
  const items = (body as Reply | null)?.cardsinfo?.[0]?.items
  if (!items) throw '营业执照识别失败，请重试'
  // A place that is missing gives an empty text, so a licence can come back with blank fields.
  const text = (at: number) => items[at]?.content ?? ''
  return { name: text(5), code: text(0), address: text(7) }
}
