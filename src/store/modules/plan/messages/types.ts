/** A message. What the server sends beyond these fields is kept with it. */
export interface DialogMessage {
  /** Rises with time. */
  id: number
  dialogId: number
  userId: number
  /** The kind by which the chat draws it. */
  type?: string
  /** The kind by which the chat filters. */
  mtype?: string
  /** What it says, in the form of its kind. */
  msg?: unknown
  /** Absent until the server has stored it. */
  createTime?: string
  /** When this person read it. */
  readTime?: string | null
  replyId?: number
  replyNum?: number
  forwardId?: number
  emoji?: readonly { symbol: string; userIds: readonly number[] }[]
  tag?: unknown
  todo?: unknown
  modify?: number | boolean
  link?: number | boolean
  dot?: number
  /** To how many people it went, and how many per cent of them read it. */
  send?: number
  percentage?: number
  /** Its neighbours on the server, 0 where there is none or its page has been asked for. */
  prevId?: number
  nextId?: number
  mention?: number | boolean
  /** When the server counted it for the receiver, in milliseconds. */
  userMs?: number
}
