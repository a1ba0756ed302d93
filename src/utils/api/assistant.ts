import { get } from '../request'
import type { Records } from './paging'

/** A conversation with the assistant. */
export interface AiConversation {
  id: string | number
  /** 1 "AI资料员", 2 "AI安全员". */
  roleId?: number
  /** 0 a chat, 1 a monitoring. */
  conversationType?: number
  title?: string
  /** The last message. */
  messageContent?: string
  unreadCount?: number
}

/** The person's conversations; `title` searches, `conversationId` asks for a single one. */
export const getConversationList = (ask: {
  page: number
  size: number
  title: string
  conversationId: string | number
}) => get<Partial<Records<AiConversation>>>('/api/ai/project/conversation/my-list', ask)

/** How many of the assistant's answers are unread, over all conversations. */
export const getNoReadTotal = () => get<number | null>('/api/ai/project/message/query/unread/count')
