import { sameId, type Id } from '@/store/modules/plan/records'
import type { FileRecord } from '@/store/modules/plan'

/* What stands in a folder, and what may be done with it. */

const isFolder = ({ type }: FileRecord) => type === 'folder'

/** The entries of a folder, or of all folders those whose name holds the words. Folders come first. */
export function listed(files: readonly FileRecord[], folderId: Id, words: string): FileRecord[] {
  const fits = ({ name = '', pid = 0 }: FileRecord) => (words ? name.includes(words) : sameId(pid, folderId))
  const order = (a: FileRecord, b: FileRecord) => {
    const [one, other] = [a.name ?? '', b.name ?? '']
    return Number(isFolder(b)) - Number(isFolder(a)) || (one < other ? -1 : one > other ? 1 : 0)
  }
  return files.filter(fits).sort(order)
}

/** Signs that no phone takes in the name of a file. */
export const cleanName = (typed: string) => typed.replace(/[\\/:*?"<>|]/g, '')

export type Action = 'rename' | 'copy' | 'share' | 'leave' | 'send' | 'link' | 'download' | 'remove'

export interface Entry {
  action: Action
  label: string
  disabled?: boolean
}

/** What a held press on an entry offers to somebody. */
export function actionsOf(file: FileRecord, userId: number): Entry[] {
  const isOwn = file.userId === userId
  const all: (Entry | false)[] = [
    { action: 'rename', label: '重命名' },
    { action: 'copy', label: '复制', disabled: isFolder(file) },
    isOwn && { action: 'share', label: '共享' },
    !isOwn && Boolean(file.share) && { action: 'leave', label: '退出共享' },
    { action: 'send', label: '发送', disabled: isFolder(file) },
    { action: 'link', label: '链接', disabled: isFolder(file) },
    { action: 'download', label: '下载', disabled: !file.ext || (!isOwn && file.permission === 0) },
    { action: 'remove', label: '删除' },
  ]
  return all.filter((entry) => entry !== false)
}

/** A folder and those that it lies in, as far as they are known. */
function above(files: readonly FileRecord[], folderId: Id): FileRecord[] {
  const folder = files.find(({ id }) => sameId(id, folderId))
  return folder ? [folder, ...above(files, folder.pid ?? 0)] : []
}

/** Why what was cut can't be put into a folder; nothing if it can. */
export function hindrance(
  files: readonly FileRecord[],
  cut: readonly FileRecord[],
  folderId: Id,
): string | undefined {
  const path = above(files, folderId)
  const itself = cut.find(({ id }) => path.some((folder) => sameId(folder.id, id)))
  if (itself) return `${itself.name} 无法移动到自身或其子文件夹内`
  const isShared = path.some(({ share, permission = 0 }) => share && permission > -1)
  const shared = isShared ? cut.find(({ share }) => share) : undefined
  return shared && `${shared.name} 当前正在共享，无法移动到另一个共享文件夹内`
}

/** Names what is about to be deleted. */
export function namesOf(files: readonly FileRecord[]): string {
  const kind = files.every(isFolder) ? '文件夹' : '文件'
  const first = `【${files[0]?.name ?? ''}】`
  return files.length > 1 ? `${first}等${files.length}个${kind}` : first + kind
}
