/*
 * Tests the rules for files in folders: what is listed and in which order, what a held press
 * offers, where cut files may go, and how names are cleaned and shown. The files are plain records
 * with `pid` as the link to the folder around them, and the person asking is always user 7.
 */
import { expect, test } from 'vitest'
import type { FileRecord } from '@/store/modules/plan'
import { actionsOf, cleanName, hindrance, listed, namesOf } from './files'

const file = (id: number, name: string, more: Partial<FileRecord> = {}): FileRecord => ({
  id,
  name,
  pid: 0,
  type: 'pdf',
  ext: 'pdf',
  userId: 7,
  ...more,
})
const folder = (id: number, name: string, more: Partial<FileRecord> = {}) =>
  file(id, name, { type: 'folder', ext: '', ...more })
/**
 * Folder 3 lies in folder 2 and file 4 in folder 3. The names are out of order on purpose, to show
 * the sorting.
 */
const all = [
  file(1, 'b'),
  folder(2, 'c'),
  folder(3, 'd', { pid: 2 }),
  file(4, 'ab', { pid: 3 }),
  file(5, 'a'),
]
const names = (files: FileRecord[]) => files.map(({ name }) => name).join(' ')

test('a folder lists its own, folders first; a search looks through all of them', () => {
  // The folder id may be a string, as "2" finds the entry with pid 2. With words, the folder is
  // ignored: "b" finds file 4 two levels down and file 1 at the top.
  expect([listed(all, 0, ''), listed(all, '2', ''), listed(all, 2, 'b')].map(names)).toEqual([
    'c a b',
    'd',
    'ab b',
  ])
})

// The last two texts are the labels offered and, of these, the disabled ones. Leaving needs
// somebody else's file with `share` set, so the one inside a shared folder lacks it.
test.each<[string, FileRecord, string, string]>([
  ['an own file', file(1, 'a'), '重命名 复制 共享 发送 链接 下载 删除', ''],
  ['an own folder', folder(1, 'a'), '重命名 复制 共享 发送 链接 下载 删除', '复制 发送 链接 下载'],
  [
    'a shared one to read',
    file(1, 'a', { userId: 8, share: 1, permission: 0 }),
    '重命名 复制 退出共享 发送 链接 下载 删除',
    '下载',
  ],
  [
    'one in a shared folder',
    file(1, 'a', { userId: 8, permission: 1 }),
    '重命名 复制 发送 链接 下载 删除',
    '',
  ],
])('a held press on %s', (_what, one, offered, barred) => {
  const actions = actionsOf(one, 7)
  const labels = (list: typeof actions) => list.map(({ label }) => label).join(' ')
  expect([labels(actions), labels(actions.filter(({ disabled }) => disabled))]).toEqual([offered, barred])
})

test('a folder goes neither into itself nor, shared, into what others share', () => {
  const shared = [folder(6, 'e', { share: 1, permission: 1 }), file(7, 'f', { share: 1 })]
  const files = [...all, ...shared]
  // The way up from folder 3 is 3, then 2, so the cut folder 2 is met on it.
  expect(hindrance(files, [all[1]!], 3)).toBe('c 无法移动到自身或其子文件夹内')
  expect(hindrance(files, [shared[1]!], 6)).toContain('当前正在共享')
  // File 1 isn't shared, so the shared folder takes it.
  expect(hindrance(files, [all[0]!], 6)).toBeUndefined()
})

test('names lose what no phone takes, and what is deleted is named', () => {
  expect(cleanName('a/b:c?"d"')).toBe('abcd')
  // One file among the folders is enough to change the word from "文件夹" to "文件".
  expect([[all[1]!], [all[1]!, all[0]!]].map(namesOf)).toEqual(['【c】文件夹', '【c】等2个文件'])
})
