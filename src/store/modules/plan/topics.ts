import { topic } from '@/platform/events'
import type { DialogMessage } from './messages/types'
import type { UserBasic } from './users/types'

/** Somebody's basic record is new, or they came online or went. */
export type UserNews =
  { type: 'cache'; data: UserBasic } | { type: 'line'; data: { userId: number; online: boolean } }

export const userActive = topic<UserNews>('userActive')

/** Something was said in a conversation with the assistant, also by one that watches the site. */
export interface AssistantNews {
  conversationId: number
  unreadCount?: number
}
export const assistantNews = topic<AssistantNews>('assistantNews')

/** A piece of a message that the server is writing: it goes behind the text or takes its place. */
export const dialogMsgChange = topic<{ id: string; type: 'append' | 'replace'; text: string }>(
  'dialogMsgChange',
)

/** Somebody's new message in a conversation that is not muted. */
export const dialogMsgPush = topic<DialogMessage>('dialogMsgPush')
