/*
 * Files on the phone. A chosen, photographed or downloaded file is known by its path, a text like `_doc/3f9a….jpg`
 * that pages hand to each other, show and upload. It never contains "http": that marks what a server holds.
 */
import { createStore, del, delMany, entries, get, keys, set } from 'idb-keyval'
import { shallowReactive } from 'vue'

interface Kept {
  file: File
  at: number
}

const store = createStore('files', 'files')

/** What isn't written yet. Where the browser keeps no files, they last as long as the app runs. */
const memory = new Map<string, File>()

/** Runs on the browser's store, whose absence is no failure. */
async function tried<T>(work: () => Promise<T>): Promise<T | undefined> {
  try {
    return await work()
  } catch {
    return undefined
  }
}

/** What was photographed and never sent would fill the phone in the end. */
const lifetime = 30 * 24 * 3600 * 1000

const home = '_doc/'

export const isLocalFile = (path: string) => path.startsWith(home)

/** The paths that a stored record names, however deep. */
export const localFilesIn = (record: unknown): readonly string[] =>
  (JSON.stringify(record) ?? '').match(/_doc\/[\w.]+/g) ?? []

const endings: Record<string, string> = { jpeg: 'jpg', plain: 'txt', quicktime: 'mov', mpeg: 'mp3' }

function endingOf(file: Blob): string {
  const named = file instanceof File ? /\.([a-z0-9]{1,8})$/i.exec(file.name)?.[1]?.toLowerCase() : undefined
  const typed = /\/([a-z0-9]{1,8})/.exec(file.type)?.[1]
  const ending = named ?? (typed && (endings[typed] ?? typed))
  return ending && !ending.includes('http') ? `.${ending}` : ''
}

const newPath = (file: Blob) => {
  const id = Array.from(crypto.getRandomValues(new Uint8Array(12)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  )
  return home + id.join('') + endingOf(file)
}

/** Keeps a file on the phone and answers with its path at once: it can be read while the phone still writes it. */
export async function keepFile(file: Blob, path = newPath(file)): Promise<string> {
  const named = file instanceof File ? file : new File([file], path.slice(home.length), { type: file.type })
  forget(path)
  memory.set(path, named)
  void tried(async () => {
    await set(path, { file: named, at: Date.now() } satisfies Kept, store)
    if (memory.get(path) === named) memory.delete(path)
  })
  return path
}

/** The file behind a path, with the name it had when it was chosen. None when it is gone. */
export async function readFile(path: string): Promise<File | undefined> {
  return memory.get(path) ?? (await tried(() => get<Kept>(path, store)))?.file
}

export async function removeFile(path: string): Promise<void> {
  forget(path)
  await tried(() => del(path, store))
}

let removals = 0

/** Answers whether all files were removed since this moment: what was on its way then is not kept any more. */
export function removedSince(): () => boolean {
  const before = removals
  return () => removals !== before
}

/** Removes every file but those that are still `needed`, as the end of a login does. */
export async function removeAllFiles(needed: readonly string[] = []): Promise<void> {
  removals++
  const goes = (path: string) => !needed.includes(path)
  ;[...sources.keys(), ...memory.keys()].filter(goes).forEach(forget)
  await tried(async () => delMany((await keys<string>(store)).filter(goes), store))
}

/** Removes what has lain here for a month. */
export async function removeOldFiles(now = Date.now()): Promise<void> {
  await tried(async () => {
    const all = await entries<string, Kept>(store)
    const old = all.filter(([, { at }]) => now - at > lifetime)
    await delMany(
      old.map(([path]) => path),
      store,
    )
  })
}

/** What an `<img>` shows for a path; an empty text once the file is known to be gone. */
const sources = shallowReactive(new Map<string, string>())
const opening = new Set<string>()

/** Stands in while a file is opened: an empty source would count as a broken picture. */
const blank = 'data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw=='

function forget(path: string) {
  const source = sources.get(path)
  if (source) URL.revokeObjectURL(source)
  sources.delete(path)
  memory.delete(path)
}

async function open(path: string) {
  if (opening.has(path)) return
  opening.add(path)
  const file = await readFile(path)
  opening.delete(path)
  sources.set(path, file ? URL.createObjectURL(file) : '')
}

/**
 * The source that shows a file in an `<img>` or a `<video>`, at once and reactive: a template that asks follows it.
 * Any other address comes back as it is.
 */
export function fileSource(path: string): string {
  if (!isLocalFile(path)) return path
  const source = sources.get(path)
  if (source === undefined) void open(path)
  return source ?? blank
}

/** A file as the text of an address, which lives nowhere but where it is held. */
export const dataAddress = (file: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(new Error('文件读取失败'))
    reader.readAsDataURL(file)
  })
