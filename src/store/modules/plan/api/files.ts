import type { FileRecord } from '../files/types'
import type { Id } from '../records'
import { post, read, type How } from './request'

/** What lies in a folder, 0 for the top. */
export const fileList = (pid: Id) => read.post<FileRecord[]>('/api/file/list', { pid })
export const findFiles = (search: { key?: string; link?: string }) =>
  read.post<FileRecord[]>('/api/file/search', search)
/** Adds a folder, or with an `id` gives a file another name. */
export const nameFile = (file: { id: Id; pid?: number; name: string; type?: string }, how?: How) =>
  post<FileRecord>('/api/file/add', file, how)
export const copyFile = (id: Id) => post<FileRecord | FileRecord[]>('/api/file/copy', { id })
export const moveFiles = (ask: { ids: readonly Id[]; pid: number }) =>
  post<FileRecord[]>('/api/file/move', ask)
export const deleteFiles = (ids: readonly Id[]) => post('/api/file/remove', { ids })
/** The web link of a file. A refresh ends the one before. */
export const fileLink = (ask: { id: Id; refresh: 'yes' | 'no' }) =>
  post<{ url: string }>('/api/file/link', ask)

/** Somebody with whom a file is shared. */
export interface FileMember {
  id: number
  /** 0 is everybody. */
  userId: number
  permission: number
}

export const fileMembers = (id: Id) => read.post<{ list?: FileMember[] }>('/api/file/share', { id })
export const shareFile = (change: { id: Id; force: number; [field: string]: unknown }) =>
  post<FileRecord>('/api/file/share/update', change)
export const leaveFile = (id: Id) => post('/api/file/share/out', { id })
