import { setTimeout as pause } from 'node:timers/promises'
import type { StreamedEvent } from '../answers.ts'

/** What the assistant is writing, by its message. */
const texts = new Map<number, string>()

/** Milliseconds between two pieces of a few characters. */
const pace = 80
const piecesOf = (text: string) => text.match(/[^]{1,6}/g) ?? []

/** Offers a message as a stream and gives its address; `done` runs when it has been written to its end. */
export function beginStream(id: number, text: string, done: () => void): string {
  texts.set(id, text)
  setTimeout(done, (piecesOf(text).length + 10) * pace).unref()
  return `/api/dialog/msg/stream/${id}`
}

export async function* streamOf(id: number): AsyncGenerator<StreamedEvent> {
  yield { id, event: 'replace', data: '' }
  for (const data of piecesOf(texts.get(id) ?? '')) {
    await pause(pace)
    yield { id, event: 'append', data }
  }
  yield { id, event: 'done', data: '' }
}
