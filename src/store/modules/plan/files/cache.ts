import { fileList, findFiles } from '../api/files'
import type { CallResult } from '../calls/call'
import { withoutGone } from '../calls/latest'
import { listOf, moment, sameId, type Id } from '../records'
import { files, packs } from '../state'
import type { FileRecord, PackProgress } from './types'

export function saveFile(arriving: FileRecord | readonly FileRecord[]) {
  for (const file of withoutGone(listOf(arriving), { id: files, pid: files }))
    files.set({ _load: false, _edit: false, ...files.get(file.id), ...file })
}

/** Removes files; a folder goes with all that lies in it. */
export function forgetFile(gone: Id | readonly Id[]) {
  for (const id of listOf(gone)) {
    files.delete(id)
    forgetFile(files.list.value.filter(({ pid }) => sameId(pid, id)).map((file) => file.id))
  }
}

export const packProgress = (pack: PackProgress) => packs.set({ ...packs.get(pack.name), ...pack })

/** Lists a folder, 0 for the top. */
export async function getFiles(pid: Id): Promise<CallResult<FileRecord[]>> {
  const then = moment()
  const answer = await fileList(pid)
  const sent = new Set(listOf(answer.data).map(({ id }) => String(id)))
  files.retain((file) => !sameId(file.pid, pid) || sent.has(String(file.id)), then)
  saveFile(answer.data)
  return answer
}

/** Searches files by name, or by `{ link }`. */
export async function searchFiles(search: string | { key?: string; link?: string }) {
  const answer = await findFiles(typeof search === 'string' ? { key: search } : search)
  saveFile(answer.data)
  return answer
}
