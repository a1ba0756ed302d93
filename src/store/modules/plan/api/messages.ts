import { isJson } from '@/functions/values'
import { upload, type Upload } from '@/platform/network'
import { forThisLogin } from '@/session'
import { planURL } from '@/settings'
import { uploadHeaders } from '../calls/access'
import type { DialogRecord, DialogTodo } from '../dialogs/types'
import type { DialogMessage, MessagePatch, WordChainEntry } from '../messages/types'
import type { Id } from '../records'
import { post, read, type How } from './request'

/** Which messages of a conversation. */
export interface MessageQuery {
  dialogId: Id
  /** The message whose answers are listed, 0 for the whole conversation. */
  msgId?: Id
  /** "tag", "todo", "link" or an `mtype`; empty for all. */
  msgType?: string
  /** The page before or after this message, or around it; none asks for the newest. */
  prevId?: number
  nextId?: number
  positionId?: number
}

export interface MessagePage {
  list?: readonly DialogMessage[] | null
  /** When the server answered, in Unix seconds. */
  time?: number | null
  dialog?: DialogRecord | null
  todo?: DialogTodo[] | null
  top?: DialogMessage | null
}

export const messageList = (ask: MessageQuery & { size: number }, how?: How) =>
  read.post<MessagePage | null>('/api/dialog/msg/list', ask, how)
/** What came in conversations after the latest message that is known of each. */
export const latestMessages = (ask: { dialogs: readonly { id: number; latestId: number }[]; take: number }) =>
  read.post<{ data?: DialogMessage[] | null } | null>('/api/dialog/msg/latest', ask)
export const messageOne = (msgId: number) => read.post<DialogMessage>('/api/dialog/msg/one', { msgId })
/** The ids of the messages that hold these words. */
export const searchMessages = (ask: { dialogId: number; key: string }) =>
  read.post<readonly number[] | { data?: readonly number[] } | null>('/api/dialog/msg/search', ask)
export const pinnedMessage = (dialogId: Id) =>
  read.post<DialogMessage | null>('/api/dialog/msg/topinfo', { dialogId })

/** These were read, each with its conversation where that changes its counts. Told twice, they are read all the same. */
export const reportRead = (id: readonly { id: number; dialogId: number }[]) =>
  read.post<DialogRecord[]>('/api/dialog/msg/read', { id })
export const reportDot = (id: number) => post<DialogRecord>('/api/dialog/msg/dot', { id })
/** Who has read a message and who hasn't; or who has done what it asks for. */
export const readersOf = (msgId: number) =>
  read.post<{ userId: number; readTime?: string | null }[]>('/api/dialog/msg/readlist', { msgId })
export const doersOf = (msgId: number) =>
  read.post<{ userId: number; doneTime?: string | null }[]>('/api/dialog/msg/todolist', { msgId })

/* Sending */

/** What the server has stored. */
export type Stored = DialogMessage | readonly DialogMessage[] | null

/** With an `updateId`, that message gets new words. */
export const sendText = (
  text: {
    dialogId: number
    replyId?: number
    updateId?: number
    text: string
    textType?: 'text' | 'md'
    silence: 'yes' | 'no'
  },
  how?: How,
) => post<Stored>('/api/dialog/msg/sendtext', text, how)

/** The server said no to a file; there is nothing to try again. */
export class FileRefused extends Error {}

/** Sends a file that lies on the phone. */
export async function sendFile({
  path,
  onProgress,
  ...fields
}: {
  dialogId: Id
  replyId: number
  /** 1 for what is attached to a task, 0 for what is said in a chat. */
  imageAttachment: 0 | 1
  path: string
  onProgress?: Upload['onProgress']
}): Promise<Stored> {
  const { body } = await forThisLogin(
    upload({
      url: `${planURL}/api/dialog/msg/sendfile`,
      headers: uploadHeaders(),
      file: path,
      field: 'files',
      fields,
      onProgress,
    }),
  )
  const { code, msg, data } = isJson(body) ? body : {}
  if (code !== 200) throw new FileRefused(typeof msg === 'string' && msg ? msg : '上传失败')
  return data as Stored
}

export const sendAnonymous = (ask: { userId?: number; text: string }) => post('/api/dialog/msg/sendanon', ask)

interface Targets {
  userIds: readonly Id[]
}

export const forwardMessage = (
  ask: Targets & { dialogids: readonly Id[]; msgId: number; show_source: 0 | 1; leave_message: string },
) => post<{ msgs?: DialogMessage[] } | null>('/api/dialog/msg/forward', ask)
/** Sends a file that lies on the server. */
export const sendStoredFile = (ask: Targets & { dialogIds: readonly Id[]; fileId: Id }) =>
  post<{ msgs?: DialogMessage[] } | null>('/api/dialog/msg/sendfileid', ask)

export const beginVote = (vote: {
  dialogId: number
  text: string
  list: readonly { id: number; text: string }[]
  uuid: ''
  multiple: 0 | 1
  anonymous: 0 | 1
}) => post<Stored>('/api/dialog/msg/vote', vote)
/** Chooses options of a vote; "again" shows it anew, and "finish" ends it. */
export const castVote = (ballot: {
  dialogId: number
  uuid: string
  vote: number | string
  voteMulti: readonly (number | string)[]
  type: 'vote' | 'again' | 'finish'
}) => post<Stored>('/api/dialog/msg/vote', ballot)
/** Begins a word chain, or goes on with the one of the `uuid`. */
export const sendWordChain = (chain: {
  dialogId: number
  text: string
  list: readonly WordChainEntry[]
  uuid: string
}) => post<Stored>('/api/dialog/msg/wordchain', chain)

/* What is done with a message */

/** The message as it is now, and a line about that for the chat. */
export interface Changed<T = MessagePatch> {
  update?: T | null
  add?: DialogMessage | null
}

export const withdrawMessage = (msgId: number) => post('/api/dialog/msg/withdraw', { msgId })
export const markMessage = (msgId: number) => post<Changed | null>('/api/dialog/msg/tag', { msgId })
export const unmarkMessage = (msgId: number) => post<Changed | null>('/api/dialog/msg/cancelTag', { msgId })
/** Pins it to the top of its conversation, or takes it from there. */
export const pinMessage = (msgId: number) =>
  post<Changed<{ topMsgId?: number; topUserId?: number }> | null>('/api/dialog/msg/top', { msgId })
export const reactTo = (ask: { msgId: number; symbol: string }) =>
  post<MessagePatch>('/api/dialog/msg/emoji', ask)
/** Ticks an entry of a list in its text. */
export const tickEntry = (ask: { dialogId: number; msgId: number; index: number; checked: 0 | 1 }) =>
  post<MessagePatch>('/api/dialog/msg/checked', ask)

/* What messages ask for */

export interface Asked {
  msgId: number
  /** All members, or those who are named. */
  type: 'all' | 'user'
  userIds: readonly number[]
}

/** What waits for the person in one conversation or, with 0, in all. */
export const todoList = (dialogId: Id) => read.post<DialogTodo[]>('/api/dialog/todo', { dialogId })
export const setTodo = (asked: Asked) => post<Changed | null>('/api/dialog/msg/todo', asked)
export const cancelTodo = (asked: Asked) => post<Changed | null>('/api/dialog/msg/cancelTodo', asked)
export const finishTodo = (id: number) => post<Changed | null>('/api/dialog/msg/done', { id })
