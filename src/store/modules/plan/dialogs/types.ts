import type { DialogCounts, GroupInfo } from '@/functions/dialogs'
import type { DialogMessage, MessagePatch } from '../messages/types'
import type { Id } from '../records'

/** A conversation. What the server sends beyond these fields is kept with it. */
export interface DialogRecord extends DialogCounts {
  id: number
  type?: 'user' | 'group'
  groupType?: 'user' | 'department' | 'plan' | 'task' | 'okr' | 'all'
  /** Without one only its counts are known. */
  name?: string | null
  pinyin?: string | null
  avatar?: string | null
  /** The peer is a bot. */
  bot?: number | boolean
  /** The peer of a one-to-one conversation. */
  dialogUser?: { userId: number } | null
  projectId?: Id
  /** The plan or task behind a group. */
  groupInfo?: GroupInfo | null
  /** The task of a task group. */
  linkId?: number
  /** The record that another kind of group is about. */
  link_id?: number
  ownerId?: number
  people?: number
  /** "close": only administrators may write. */
  dialog_mute?: string
  quickMsgs?: readonly { key: string; label: string; style?: string }[] | null
  /** True while the peer is online, else what the chat says in its place. */
  online_state?: true | string

  /** The oldest unread message, 0 when there is none. */
  unreadOne?: number
  mentionIds?: readonly number[]
  /** When the server counted, in milliseconds. */
  userMs?: number
  /** New messages that it had yet to count then; the counts include them. */
  uncounted?: readonly DialogMessage[]
  user_at?: unknown

  hide?: number | boolean
  color?: string
  dialogDelete?: number
  topTime?: string | null
  topMsgId?: number
  topUserId?: number
  todoNum?: number
  lastMsg?: DialogMessage | null
  lastTime?: string | null

  has_tag?: boolean
  has_todo?: boolean
  has_image?: boolean
  has_file?: boolean
  has_link?: boolean

  /** What the person has written and not sent. */
  extra_draft_content?: string
  /** The list shows the draft in place of the last message. */
  extra_draft_has?: 0 | 1
  /** The message that the next one answers, or with "update" replaces. */
  extra_quote_id?: number
  extra_quote_type?: 'reply' | 'update'
}

/** Some fields of a conversation. */
export type DialogPatch = Omit<Partial<DialogRecord>, 'id' | 'lastMsg'> & {
  id: Id
  lastMsg?: MessagePatch | null
}

/** Something that a message asks of the person. */
export interface DialogTodo {
  id: number
  dialogId: number
  msgId: number
  /** The message as it was then; the phone may not hold it. */
  msgData?: DialogMessage | null
  /** Empty while it is open. */
  doneTime?: string | null
}
