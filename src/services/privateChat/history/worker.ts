/*
 * Holds the database of the private chats. It lies in the browser's private file system, which one tab at a time can
 * open. Where there is none (old web views, plain http), it runs in memory and its image is kept after each change.
 */
import sqlite3InitModule, { type Database, type Sqlite3Static } from '@sqlite.org/sqlite-wasm'
import { createStore, del, get, set } from 'idb-keyval'
import { carryOut, type Row, type Statement } from './sqlite'
import { tryWithOldFile } from './trial'

const name = '/ChatHistory.db'

/** Whether what is written outlasts the run; nothing while another tab holds the database. */
export type Keeping = 'file' | 'image' | 'run'
export type Ask = { id: number; statements: Statement[] }
export type Tell =
  | { keeping: Keeping }
  | { taken: true }
  | { full: boolean }
  | { id: number; rows: Row[][] }
  | { id: number; failure: string; full: boolean }

const tell = (message: Tell) => postMessage(message)

tryWithOldFile()
const images = createStore('ChatHistory', 'images')

/** A refused write is dealt with here, and no error for the console. Its types don't know `verbosity`. */
const files = { name: 'ChatHistory', preserveOnInitFailure: true, verbosity: 0 }

/** Loads the kept image into a database in memory. */
function fill(sqlite: Sqlite3Static, database: Database, image: Uint8Array) {
  const place = sqlite.wasm.allocFromTypedArray(image)
  const { SQLITE_DESERIALIZE_FREEONCLOSE: free, SQLITE_DESERIALIZE_RESIZEABLE: grow } = sqlite.capi
  const size = image.byteLength
  database.checkRc(sqlite.capi.sqlite3_deserialize(database, 'main', place, size, size, free | grow))
}

const isFull = (failure: unknown) => (failure as Error).name === 'QuotaExceededError'

/** Whether a few messages still go in. */
const hasRoom = () =>
  set('room', new Uint8Array(2 ** 18), images)
    .then(() => del('room', images))
    .then(
      () => true,
      (failure) => !isFull(failure),
    )

let room: Promise<void> | undefined
/** A full phone refuses every change until somebody clears it. */
function untilRoom(): Promise<void> {
  room ??= (async () => {
    tell({ full: true })
    do await new Promise((resolve) => setTimeout(resolve, 3000))
    while (!(await hasRoom()))
    room = undefined
    tell({ full: false })
  })()
  return room
}

interface History {
  database: Database
  keeping: Keeping
  keep: () => Promise<void>
}

async function open(): Promise<History> {
  const sqlite = await sqlite3InitModule()
  try {
    const pool = await sqlite.installOpfsSAHPoolVfs(files)
    // A first start that was cut off leaves too few files for a database and its journal.
    await pool.reserveMinimumCapacity(6)
    return { database: new pool.OpfsSAHPoolDb(name), keeping: 'file', keep: async () => {} }
  } catch (reason) {
    // In memory there would seem to be no history, and what comes now would be lost with it.
    if (isFull(reason)) return untilRoom().then(open)
    console.warn('The chat history has no file of its own:', reason)
  }
  const database = new sqlite.oo1.DB(':memory:')
  const keep = () => set(name, sqlite.capi.sqlite3_js_db_export(database), images)
  try {
    const image = await get<Uint8Array>(name, images)
    if (image) fill(sqlite, database, image)
    else await keep()
    return { database, keeping: 'image', keep }
  } catch (reason) {
    if (isFull(reason)) return untilRoom().then(open)
    console.warn('The chat history lasts as long as the app runs:', reason)
    return { database, keeping: 'run', keep: async () => {} }
  }
}

/** Settles once this tab holds the database, which it may have to wait for. It keeps its hold until it is closed. */
const opened = new Promise<History>((resolve, reject) => {
  async function hold() {
    try {
      const history = await open()
      resolve(history)
      tell({ keeping: history.keeping })
      await new Promise(() => {})
    } catch (failure) {
      reject(failure)
    }
  }
  if (!('locks' in navigator)) return void hold()
  void navigator.locks.request('ChatHistory', { ifAvailable: true }, (free) => {
    if (free) return hold()
    tell({ taken: true })
    void navigator.locks.request('ChatHistory', hold)
  })
})

/** One after the other, in the order in which they came; what comes early waits. */
let last = Promise.resolve()
onmessage = ({ data: { id, statements } }: MessageEvent<Ask>) => {
  last = last.then(async () => {
    try {
      const { database, keep } = await opened
      const before = database.changes(true)
      const rows = carryOut(database, statements)
      if (database.changes(true) !== before) await keep()
      tell({ id, rows })
    } catch (failure) {
      const full = !(await hasRoom())
      if (full) void untilRoom()
      tell({ id, failure: String(failure), full })
    }
  })
}
