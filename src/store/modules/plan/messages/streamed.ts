import { shallowReactive } from 'vue'
import { onEraEnd } from '../calls/era'
import type { Id } from '../records'
import { messages } from '../state'

/*
 * What the server is writing. It stands beside the records until it is complete: a record that changed with every
 * piece would draw its whole conversation anew.
 */

const heard = new Map<string, string>()
/** The same, as it was at the latest frame. */
const drawn = shallowReactive(new Map<string, string>())
let frame = 0

onEraEnd(() => {
  heard.clear()
  drawn.clear()
})

const textOf = (id: Id) => {
  const { msg } = messages.get(id) ?? {}
  return msg && 'text' in msg ? (msg.text ?? '') : ''
}

export function hearPiece(id: Id, type: 'append' | 'replace', piece: string) {
  const key = String(id)
  heard.set(key, type === 'append' ? (heard.get(key) ?? textOf(id)) + piece : piece)
  frame ||= requestAnimationFrame(() => {
    frame = 0
    for (const [id, text] of heard) if (drawn.get(id) !== text) drawn.set(id, text)
  })
}

/** It is complete, or nothing more will come. */
export function endPieces(id: Id) {
  const key = String(id)
  const [text, message] = [heard.get(key), messages.get(id)]
  heard.delete(key)
  drawn.delete(key)
  if (text && message?.type === 'text') messages.patch(id, { msg: { ...message.msg, text } })
}

/** The text of a message that is being written; none once it is complete. */
export const streamedText = (id: Id) => drawn.get(String(id))
