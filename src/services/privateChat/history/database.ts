import { shallowRef, watch } from 'vue'
import type { Row, Statement } from './sqlite'
import type { Ask, Keeping, Tell } from './worker'

/** How the history is kept; nothing before the database is open. */
export const keeping = shallowRef<Keeping>()
/** Another tab holds the database. */
export const taken = shallowRef(false)
/** The phone has no room for another message. */
export const full = shallowRef(false)

export const noRoom = '手机空间不足，清理后才能收发消息'

/** Waits until somebody has made room. */
export const untilRoom = () =>
  new Promise<void>((resolve) => {
    const stop = watch(full, () => (stop(), resolve()))
  })

interface Asked {
  ask: Ask
  resolve: (rows: Row[][]) => void
  reject: (reason: Error) => void
  /** It failed once, as the file could not be reached. */
  again?: boolean
}

let worker: Worker | undefined
let count = 0
/** What has no answer yet, in its order. */
const waiting = new Map<number, Asked>()
let wanted = false
/** The page was left; it may come back. */
let left = false

function close() {
  worker?.terminate()
  worker = keeping.value = undefined
  full.value = false
}

function hear({ data }: MessageEvent<Tell>) {
  if ('taken' in data) {
    taken.value = true
    return
  }
  if ('keeping' in data) {
    keeping.value = data.keeping
    taken.value = false
    return
  }
  if (!('id' in data)) {
    full.value = data.full
    return
  }
  const asked = waiting.get(data.id)
  // Nothing of it was done. With its file opened anew, the database mostly works again.
  if (
    asked &&
    !asked.again &&
    'failure' in data &&
    !data.full &&
    /SQLITE_(IOERR|CANTOPEN)/.test(data.failure)
  ) {
    console.warn('The chat history opens anew:', data.failure)
    asked.again = true
    close()
    return BD.openSqlite()
  }
  waiting.delete(data.id)
  if ('rows' in data) asked?.resolve(data.rows)
  else if (data.full) asked?.reject(new Error(noRoom))
  else {
    console.error('The chat history failed:', data.failure)
    asked?.reject(new Error('聊天记录出错了，请重新打开应用'))
  }
}

/** The one way into the chat history. */
export const BD = {
  isOpen: () => keeping.value !== undefined,
  /** Opens the database, or waits for another tab to let it go. It is the only copy: the browser is asked to keep it. */
  openSqlite() {
    wanted = true
    if (worker || left) return
    worker = new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' })
    worker.onmessage = hear
    worker.onerror = (failure) => console.error('The chat history failed:', failure.message)
    for (const { ask } of waiting.values()) worker.postMessage(ask)
    void navigator.storage?.persist?.()
  },
  /** Carries out all statements or none; they wait until the database is open. */
  run(...statements: Statement[]): Promise<Row[][]> {
    BD.openSqlite()
    const ask = { id: ++count, statements }
    return new Promise((resolve, reject) => {
      waiting.set(ask.id, { ask, resolve, reject })
      worker?.postMessage(ask)
    })
  },
}

// iPhones lay a page that is left asleep, and with it the hold on the database: the next one would wait for ever.
window.addEventListener('pagehide', () => {
  left = true
  close()
})
window.addEventListener('pageshow', () => {
  left = false
  if (wanted) BD.openSqlite()
})
