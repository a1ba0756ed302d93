import type { DialogMessage } from '@/store/modules/plan'
import { getMsgTextPreview } from './previews'

/*
 * Messages under way. The server numbers a message when it takes it, and its socket doesn't know what the phone called
 * it meanwhile. So an own message that arrives and says the same as one under way is that one, whichever comes first
 * or not at all: the answer, the socket's frame or a page that is loaded.
 */

/** What it takes to send a message, now or again. */
export type Parcel =
  | {
      kind: 'text'
      text: string
      textType: 'text' | 'md'
      silence?: boolean
      /** They are new words for a message that the server has, in place of these. */
      edits?: string
    }
  | { kind: 'file'; path: string; name: string; size: number }

export const isEdit = (parcel: Parcel): parcel is Parcel & { kind: 'text'; edits: string } =>
  parcel.kind === 'text' && parcel.edits !== undefined

export interface Outgoing {
  /** As the chat shows it, under an id of the phone's own unless it is an edited one. */
  message: DialogMessage
  parcel: Parcel
  /**
   * The newest message that the conversation had when it left. Without that, the server doesn't have it: its turn has yet
   * to come, or it was refused.
   */
  after?: number
  /** Why it was not sent. */
  failure?: string
  /** What the server calls it, once it has answered. */
  sent?: number
}

export interface Outbox {
  waiting: readonly Outgoing[]
  /** Messages that have already stood in for one under way. */
  taken: readonly number[]
}

export const emptyOutbox: Outbox = { waiting: [], taken: [] }

const wordsOf = (html = '') => getMsgTextPreview(html).replace(/\s+/g, '')

/** The server's own message is there, or an edited one has its new words. A server may write them a little otherwise. */
function isDone({ message, parcel, sent }: Outgoing, own: ReadonlyMap<number, DialogMessage>): boolean {
  const now = own.get(sent ?? message.id)
  if (!isEdit(parcel)) return !!now
  return (
    now?.type === 'text' && now.msg.text !== parcel.edits && wordsOf(now.msg.text) === wordsOf(parcel.text)
  )
}

function isThere({ message, parcel, after = Infinity }: Outgoing, other: DialogMessage): boolean {
  if (other.id <= after || isEdit(parcel)) return false
  if ((message.replyId ?? 0) !== (other.replyId ?? 0)) return false
  if (parcel.kind === 'file')
    return other.type === 'file' && other.msg.name === parcel.name && other.msg.size === parcel.size
  return other.type === 'text' && wordsOf(other.msg.text) === wordsOf(parcel.text)
}

const change = (outbox: Outbox, id: number, fields: Partial<Outgoing>): Outbox => ({
  ...outbox,
  waiting: outbox.waiting.map((one) => (one.message.id === id ? { ...one, ...fields } : one)),
})

const settle = (waiting: readonly Outgoing[], taken: readonly number[]): Outbox =>
  waiting.length ? { waiting, taken } : emptyOutbox

/** Of several edits of one message, the last one counts. */
export const add = ({ waiting, taken }: Outbox, outgoing: Outgoing): Outbox => ({
  waiting: [...waiting.filter(({ message }) => message.id !== outgoing.message.id), outgoing],
  taken,
})

export const drop = ({ waiting, taken }: Outbox, id: number): Outbox =>
  settle(
    waiting.filter(({ message }) => message.id !== id),
    taken,
  )

/** It is to be sent again. */
export const retry = (outbox: Outbox, id: number) => change(outbox, id, { failure: undefined })

/** Its turn has come. */
export const leave = (outbox: Outbox, id: number, after: number) => change(outbox, id, { after })

/** A long text shows what it says, or its writer could not save the words. */
const readable = ({ message, parcel }: Outgoing): DialogMessage =>
  message.type === 'loading' && parcel.kind === 'text'
    ? { ...message, type: 'text', msg: { ...message.msg, type: parcel.textType, text: parcel.text } }
    : message

export const failed = (one: Outgoing, failure: string): Outgoing => ({
  ...one,
  message: readable(one),
  failure,
})

export const fail = (outbox: Outbox, id: number, failure: string): Outbox => ({
  ...outbox,
  waiting: outbox.waiting.map((one) => (one.message.id === id ? failed(one, failure) : one)),
})

/** The server said no to it. */
export const refuse = (outbox: Outbox, id: number, failure: string) =>
  change(fail(outbox, id, failure), id, { after: undefined })

/** The server took it. It stays in sight until the server's own message is there. */
export const answer = (outbox: Outbox, id: number, sent: number): Outbox =>
  change({ ...outbox, taken: [...outbox.taken, sent] }, id, { sent })

/** Own messages of the conversation as they are now: what has arrived is under way no longer. */
export function arrive(outbox: Outbox, own: readonly DialogMessage[]): Outbox {
  const known = new Map(own.map((message) => [message.id, message]))
  let waiting = outbox.waiting.filter((one) => !isDone(one, known))
  const taken = [...outbox.taken]
  for (const message of own) {
    if (taken.includes(message.id)) continue
    const at = waiting.findIndex((one) => !one.sent && isThere(one, message))
    if (at < 0) continue
    taken.push(message.id)
    waiting = waiting.filter((_one, place) => place !== at)
  }
  return waiting.length === outbox.waiting.length ? outbox : settle(waiting, taken)
}
