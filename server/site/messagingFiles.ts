import type { FileRecord } from '../../src/store/modules/plan/index.ts'
import { pdfOf, paperOf } from './papers.ts'
import { photo, type Scene } from './photos.ts'
import { nextId } from './messagingDialogs.ts'

/* People's folders on the plan server, some of them shared. */

export interface Entry {
  id: number
  pid: number
  type: string
  name: string
  ext: string
  userId: number
  bytes: Buffer
  /** Who may read (0) or write (1) it; 0 is everybody. */
  shares: Map<number, 0 | 1>
  /** Names the link by which anybody can see it. */
  link: string
}

export const entries = new Map<number, Entry>()

const kinds: Record<string, string> = {
  pdf: 'pdf',
  doc: 'word',
  docx: 'word',
  xls: 'excel',
  xlsx: 'excel',
  ppt: 'ppt',
  pptx: 'ppt',
  txt: 'txt',
  zip: 'archive',
  dwg: 'cad',
  mp4: 'media',
  svg: 'picture',
  png: 'picture',
  jpg: 'picture',
  jpeg: 'picture',
  webp: 'picture',
}

type Founding = Pick<Entry, 'name' | 'userId'> & Partial<Entry>

export function keepEntry({ name, ext = '', ...rest }: Founding): Entry {
  const id = nextId()
  const entry: Entry = {
    id,
    pid: 0,
    type: ext ? (kinds[ext] ?? 'other') : 'folder',
    name,
    ext,
    bytes: Buffer.alloc(0),
    shares: new Map(),
    link: '',
    ...rest,
  }
  entries.set(id, entry)
  return entry
}

/** An entry and the folders that it lies in. */
function* pathOf(entry?: Entry): Generator<Entry> {
  for (let one = entry; one; one = entries.get(one.pid)) yield one
}

/** 1 to read and write, 0 to read, -1 for those whom it is none of their business. */
export function rightTo(entry: Entry | undefined, userId: number): number {
  for (const one of pathOf(entry)) {
    if (one.userId === userId) return 1
    const right = one.shares.get(userId) ?? one.shares.get(0)
    if (right !== undefined) return right
  }
  return -1
}

export const liesIn = (entry: Entry, folderId: number) => [...pathOf(entry)].some(({ id }) => id === folderId)

export const childrenOf = (folderId: number) => [...entries.values()].filter(({ pid }) => pid === folderId)

/** An entry as one person sees it. What others share stands at the top of their folders. */
export function entryOf(entry: Entry, userId: number) {
  const { bytes, shares, link: _, ...rest } = entry
  const isShared = entry.userId !== userId && shares.size > 0
  return {
    ...rest,
    pid: isShared ? 0 : entry.pid,
    size: bytes.length,
    share: shares.size ? 1 : 0,
    permission: rightTo(entry, userId),
  } satisfies FileRecord
}

/** What somebody finds in a folder; at the top also what others share with them. */
export const listFor = (folderId: number, userId: number) =>
  [...entries.values()].filter((entry) => {
    if (rightTo(entry, userId) < 0) return false
    if (folderId) return entry.pid === folderId
    return entry.userId === userId ? !entry.pid : entry.shares.has(userId) || entry.shares.has(0)
  })

const paper = (name: string, own: string, more: Partial<Entry> & { userId: number }) =>
  keepEntry({ name: own, ext: 'pdf', bytes: pdfOf(paperOf(name)!), ...more })

const picture = (scene: Scene, name: string, more: Partial<Entry> & { userId: number }) =>
  keepEntry({ name, ext: 'svg', bytes: Buffer.from(photo(`${scene}-1.svg`) ?? ''), ...more })

const briefings = keepEntry({ name: '安全交底', userId: 1001 })
const crane = paper('crane-briefing', '塔吊作业安全技术交底', { userId: 1001, pid: briefings.id })
paper('warning-signs', '安全警示标志布置', { userId: 1001, pid: briefings.id })
const photos = keepEntry({ name: '现场照片', userId: 1001, shares: new Map([[1002, 1]]) })
picture('edge', '临边洞口', { userId: 1001, pid: photos.id })
picture('scaffold', '外架', { userId: 1002, pid: photos.id })
paper('weekly-report', '工程周报', { userId: 1001 })
const drawings = keepEntry({ name: '三号楼图纸', userId: 1007, shares: new Map([[0, 0]]) })
paper('concrete-report', 'C35试块报告', { userId: 1007, pid: drawings.id })

/** Mentioned in the site group. */
export const mentionedFile = crane
