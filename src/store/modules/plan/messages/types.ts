/** Who wrote a message that was answered or forwarded. */
export interface Forwarded {
  userId?: number
  /** The message names its first sender. */
  show?: number | boolean
}

/** What the messages of every kind can carry in their `msg`. */
interface Quoting {
  /** The message that this one answers. */
  replyData?: DialogMessage | null
  /** Servers name it in both ways. */
  forwardData?: Forwarded | null
  forward_data?: Forwarded | null
}

export interface TextContent extends Quoting {
  /** HTML, or Markdown where the type says so. */
  text?: string
  type?: 'text' | 'md'
  /** An approval that a reminder is about: it belongs to a form if that is named. */
  formId?: string
  mainId?: string
  recordId?: string
  examineStatus?: number
  approve_type?: string
}

export interface FileContent extends Quoting {
  type?: 'img' | 'file'
  name?: string
  ext?: string
  /** In bytes. */
  size?: number
  path?: string
  /** A small picture of it, or of its kind. */
  thumb?: string
  /** In pixels, 0 where they are unknown. */
  width?: number
  height?: number
  /** How far its upload is. */
  percentage?: number
}

export interface RecordContent extends Quoting {
  path?: string
  /** In milliseconds. */
  duration?: number
  /** What was said, in writing. */
  text?: string
}

export interface MeetingContent extends Quoting {
  name?: string
  /** Who called it. */
  userId?: number
  meetingid?: string
  /** Set once it is over. */
  endTime?: string | null
}

export interface WordChainEntry {
  id: number
  /** "case" is the example line. */
  type: 'case' | 'text'
  userId?: number
  text: string
}

export interface WordChainMessage extends Quoting {
  /** The same in all messages of a chain. */
  uuid?: string
  text?: string
  list?: readonly WordChainEntry[]
  /** Who began it; in some messages `userId` says it. */
  createid?: number
  userId?: number
}

export interface VoteMessage extends Quoting {
  uuid?: string
  text?: string
  multiple?: 0 | 1
  anonymous?: 0 | 1
  list?: readonly { id: number; text: string }[]
  /** Who chose which options. */
  votes?: readonly { userId: number; votes: readonly (number | string)[] }[]
  /** 1 while it is open. */
  state?: number
  /** Who began it. */
  userId?: number
}

/** A line in the chat about another message: it was marked, pinned or made a to-do. */
export interface EventContent {
  /** Any other word than these means that it was set. */
  action?: 'remove' | 'done' | (string & {})
  /** That message; a to-do names whom it concerns, as ids with commas between. */
  data?: (DialogMessage & { userIds?: string }) | null
}

/** What a message says in its `msg`, by its `type`. */
export interface MessageContents {
  text: TextContent
  /** The text holds one picture. */
  emoticon: TextContent
  file: FileContent
  record: RecordContent
  meeting: MeetingContent
  'word-chain': WordChainMessage
  vote: VoteMessage
  /** A long text that is being sent. */
  loading: TextContent
  tag: EventContent
  top: EventContent
  todo: EventContent
  notice: { notice?: string }
}

export type DialogMessageType = keyof MessageContents

interface MessageFields {
  /** Rises with time. */
  id: number
  dialogId: number
  userId: number
  /** The kind by which the chat filters. */
  mtype?: string
  /** Absent until the server has stored it. */
  createTime?: string
  /** When this person read it. */
  readTime?: string | null
  replyId?: number
  replyNum?: number
  forwardId?: number
  emoji?: readonly { symbol: string; userIds: readonly number[] }[] | null
  /** Set when it is marked, or asks somebody for something; "0" is not. */
  tag?: number | string | null
  todo?: number | string | null
  modify?: number | boolean
  link?: number | boolean
  dot?: number
  /** To how many people it went, and how many per cent of them read it. */
  send?: number
  percentage?: number
  /** Its neighbours on the server, 0 where there is none. */
  prevId?: number
  nextId?: number
  mention?: number | boolean
  /** When the server counted it for the receiver, in milliseconds. */
  userMs?: number
  topTime?: string | null
  /** A reminder or report that the server wrote, and its kind: "TaskReminder", "ApprovalReminder", "weekly". */
  systemGroup?: number | string | boolean | null
  systemGroupName?: string
  /** JSON; its `text` may mention a task. */
  key?: string | null
}

/**
 * A message; `DialogMessage<'vote'>` is one of that kind. The `type` tells what its `msg` holds, and kinds that this
 * app doesn't know come too. What the server sends beyond these fields is kept with it.
 */
export type DialogMessage<K extends DialogMessageType = DialogMessageType> = {
  [T in K]: MessageFields & { type: T; msg: MessageContents[T] }
}[K]

/** Some fields of a message, as an operation on it answers. */
export type MessagePatch = Partial<MessageFields> & { id: number; type?: string; msg?: unknown }
