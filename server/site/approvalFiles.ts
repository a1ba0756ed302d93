import { randomUUID } from 'node:crypto'
import type { OaFileRecord } from '@/utils/api/officeFiles'
import type { Upload } from '../answers.ts'
import { storeFile } from './files.ts'

/** A file of an approval. It has an address of its own, which only somebody who is signed in can open. */
export interface ApprovalFile extends OaFileRecord {
  isPicture: boolean
  /** Where the site keeps it. */
  address: string
}

export const approvalFiles: ApprovalFile[] = []

export function keepApprovalFile(upload: Upload, batchId: string, isPicture: boolean): ApprovalFile {
  const fileId = randomUUID()
  const { name, bytes } = upload
  const url = `/oa-api/file/content/${fileId}`
  const kept = { fileId, batchId, name, size: bytes.length, url, isPicture, address: storeFile(upload) }
  approvalFiles.push(kept)
  return kept
}

/** What the app is told of them. */
export const shownFiles = (files: readonly ApprovalFile[]): OaFileRecord[] =>
  files.map(({ fileId, batchId, name, size, url }) => ({ fileId, batchId, name, size, url }))
