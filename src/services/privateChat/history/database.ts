import { shallowRef } from 'vue'
import type { Row, Statement } from './sqlite'
import type { Ask, Keeping, Tell } from './worker'

/** How the history is kept; nothing before the database is open, as while another tab holds it. */
export const keeping = shallowRef<Keeping>()

let worker: Worker | undefined
let count = 0
const waiting = new Map<number, { resolve: (rows: Row[][]) => void; reject: (reason: Error) => void }>()

function hear({ data }: MessageEvent<Tell>) {
  if ('keeping' in data) {
    keeping.value = data.keeping
    return
  }
  const asked = waiting.get(data.id)
  waiting.delete(data.id)
  if ('rows' in data) asked?.resolve(data.rows)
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
    if (worker) return
    worker = new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' })
    worker.onmessage = hear
    worker.onerror = (failure) => console.error('The chat history failed:', failure.message)
    void navigator.storage?.persist?.()
  },
  /** Carries out all statements or none; they wait until the database is open. */
  run(...statements: Statement[]): Promise<Row[][]> {
    BD.openSqlite()
    const id = ++count
    return new Promise((resolve, reject) => {
      waiting.set(id, { resolve, reject })
      worker?.postMessage({ id, statements } satisfies Ask)
    })
  },
}
