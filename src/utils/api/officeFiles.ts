import { urlAddParams } from '@/functions/addresses'
import { token } from '@/session'
import { oaURL } from '@/settings'
import { isOurs, path, post, read, sendFile } from '../request'

/* Files of the office's approvals. Those of one approval, or of one field, share a batch. */

export interface OaFileRecord {
  fileId: string
  batchId: string
  name?: string | null
  size?: number | null
  /** Where it lies on the server. */
  url?: string | null
  /** 1: it can't be deleted. */
  readOnly?: number
}

export const FileQueryOneByBatch = ({ batchId }: { batchId: string }) =>
  read.post<OaFileRecord | null>(path`/oa-api/file/queryOneByBatchId/${batchId}`)

export const FileDeleteById = ({ id }: { id: string }) => post(path`/oa-api/file/deleteById/${id}`)

/** The address of a stored file, for somebody who may see it. A picture of another server has a full one already. */
export function officeFile(url: string): string {
  if (/^(https?|data|blob):/i.test(url)) return url
  const address = oaURL + url
  return isOurs(address) && token() ? urlAddParams(address, { c: token() }) : address
}

/** Sends a file into a batch. */
export async function uploadOfficeFile(
  file: string | Blob,
  fields: { type: 'img' | 'file'; batchId: string },
  onProgress?: (done: number, all: number) => void,
): Promise<OaFileRecord> {
  const headers = { token: token(), 'app-token': token(), 'Client-Type': 'app' }
  const url = `${oaURL}/oa-api/file/upload`
  const { data } = await sendFile<OaFileRecord | null>({ url, file, fields, headers, onProgress })
  if (!data) throw '上传失败，请重试'
  return { ...data, batchId: data.batchId || fields.batchId }
}
