import type { ChosenFile } from '@/platform/device'
import { token } from '@/session'
import { erpURL } from '@/settings'
import { read, sendFile } from '../request'
import type { FormField } from './formConf'

/** A file or a picture that a record holds. */
export interface FormFile {
  name: string
  fileId: string
  url: string
  fileExtension?: string
  fileSize?: number
  /** Of pictures; it may be empty. */
  thumbUrl?: string
}

interface Stored extends Omit<FormFile, 'fileId'> {
  /** The server's own name of the file. */
  name: string
}

/** Records keep addresses as paths of a server: the forms' one, unless told otherwise. */
export const formFileAt = (url = '', server = erpURL) => (/^(https?|data):/.test(url) ? url : server + url)

/** Sends a file where the field's settings want it. */
export async function uploadAnnex(
  field: FormField,
  { path, name }: ChosenFile,
  onProgress?: (done: number, all: number) => void,
): Promise<FormFile> {
  const isPicture = field.__config__.qvKey === 'uploadImg'
  const { pathType = 'defaultPath', isAccount = 0, folder = '', sortRule = [], timeFormat = '' } = field
  const { data } = await sendFile<Stored | null>({
    url: `${erpURL}/erp-api/file/Uploader/${isPicture ? 'annexpic' : 'annex'}`,
    headers: { Token: token(), 'Client-Type': 'app', ...(!isPicture && { uid: '11569', accountid: 'DP' }) },
    fields: { pathType, isAccount, folder, sortRule: [sortRule].flat().join(), timeFormat },
    file: path,
    reads: true,
    onProgress,
  })
  if (!data) throw '上传失败，请重试'
  const { name: fileId, url, thumbUrl, fileExtension, fileSize } = data
  return { name, fileId, url, ...(isPicture ? { thumbUrl } : { fileExtension, fileSize }) }
}

/** A stamp of the company's, as it goes into forms. */
export interface Seal {
  id: string
  fullName: string
  /** The path of its picture on the main server. */
  icon?: string
}

export const getSeals = (ids: readonly unknown[]) =>
  read.post<{ list: Seal[] | null }>('/erp-api/system/Signature/ListByIds', { ids })
