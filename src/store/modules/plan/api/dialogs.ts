import type { PageAsk, PageReply } from '../calls/changes'
import type { DialogPatch, DialogRecord } from '../dialogs/types'
import type { Id } from '../records'
import { post, read } from './request'

/* Conversations, and the groups among them. */

export const dialogList = (ask: PageAsk & { size: number }) =>
  read.post<PageReply<DialogRecord> | null>('/api/dialog/list', ask)
/** Older conversations that wait since these times. */
export const dialogsBeyond = (since: { unreadTime: string | number; todoTime: string | number }) =>
  read.post<DialogRecord[]>('/api/dialog/beyond', since)
export const dialogOne = (dialogId: Id) => read.post<DialogRecord>('/api/dialog/one', { dialogId })
/** The conversation with somebody; it begins one where there is none. */
export const dialogWith = (userId: Id) => post<DialogRecord>('/api/dialog/open/user', { userId })
export const dialogCounts = (dialogId: Id) =>
  read.post<Omit<DialogPatch, 'id'>>('/api/dialog/msg/unread', { dialogId })

/**
 * A conversation, or one message of it. The server also finds people without a conversation: their ids are like "u:12",
 * and they must not get among the conversations.
 */
export type DialogRow = Omit<DialogRecord, 'id'> & {
  id: number | string
  /** The message that the row stands for. */
  searchMsgId?: number
  /** The server found it. */
  is_search?: boolean
}

export const searchDialogs = (key: string) => read.post<DialogRow[] | null>('/api/dialog/search', { key })
/** Conversations with marked messages. */
export const markedDialogs = () => read.post<DialogRow[] | null>('/api/dialog/search/tag')

/* How the person keeps one in their list. Each answers what became of it. */

export const togglePinned = (dialogId: Id) => post<DialogRecord>('/api/dialog/top', { dialogId })
export const hideDialog = (dialogId: Id) => post<DialogRecord>('/api/dialog/hide', { dialogId })
export const silenceDialog = (dialogId: Id, type: 'set' | 'cancel') =>
  post<DialogRecord>('/api/dialog/msg/silence', { dialogId, type })
export const colorDialog = (dialogId: Id, color: string) =>
  post<DialogRecord>('/api/dialog/msg/color', { dialogId, color })
/** As read or unread; `after_msgId` marks the messages from that one on. */
export const markDialog = (mark: { dialogId: Id; type: 'read' | 'unread'; after_msgId?: number }) =>
  post<DialogRecord>('/api/dialog/msg/mark', mark)

/* Groups */

/** A member of a conversation; the names come where they are asked for. */
export interface DialogMember {
  userId: number
  nickname?: string | null
  /** When they came. */
  createTime?: string | null
  /** Who brought them in. */
  inviter?: number
}

export const dialogMembers = (ask: { dialogId: number; getuser?: 1 }) =>
  read.post<DialogMember[]>('/api/dialog/user', ask)
export const addGroup = (group: { userIds: readonly Id[]; uncancelable?: readonly Id[]; chatName: string }) =>
  post<DialogRecord>('/api/dialog/group/add', group)
export const editGroup = (change: { dialogId: number; chatName?: string; avatar?: string; admin?: 1 }) =>
  post<DialogRecord>('/api/dialog/group/edit', change)
export const addToGroup = (ask: {
  dialogId: number
  userIds: readonly Id[]
  disabledChoice: readonly Id[]
}) => post('/api/dialog/group/adduser', ask)
/** Without anybody named, the person leaves. */
export const removeFromGroup = (ask: { dialogId: number; userIds?: readonly number[] }) =>
  post('/api/dialog/group/deluser', ask)
export const disbandGroup = (dialogId: number) => post('/api/dialog/group/disband', { dialogId })
export const transferGroup = (ask: { dialogId: number; userId: number }) =>
  post<DialogRecord>('/api/dialog/group/transfer', ask)
