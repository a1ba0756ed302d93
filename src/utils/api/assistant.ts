import { token } from '@/session'
import { aiUrl } from '@/settings'
import { get, path, post, read, request, sendFile } from '../request'
import type { Records } from './paging'

type Id = string | number

/** A conversation with the assistant. */
export interface AiConversation {
  id: Id
  /** 1 "AI资料员", 2 "AI安全员". */
  roleId?: number
  /** 0 a chat, 1 a monitoring. */
  conversationType?: number
  title?: string
  /** The last message. */
  messageContent?: string
  unreadCount?: number
}

export interface AiProject {
  projectId: Id
  projectName: string
}

/** A question or an answer. What is called "Json" comes as such a text. */
export interface AiMessage {
  id?: Id
  type: 'QUERY' | 'REPLY'
  content?: string | null
  createTime?: number | string
  /** Addresses of pictures: those of a question, or what a monitoring has seen. */
  picUrlJson?: string | null
  /** Addresses of the pictures that came with an answer. */
  imgChilderList?: string | null
  /** Projects to choose from, before the answer can go on. */
  projectSelect?: string | readonly AiProject[] | null
  chartJson?: string | null
  sqlResult?: string | null
  /** The rating: 1 liked, 2 disliked. */
  messageStatus?: number | string | null
  /** 0 the answer has a result, 1 it failed. */
  messageSuccessStatus?: number | string | null
  /** 1 once it was read. */
  messageReadStatus?: number | null
  /** 0 while an answer is still being written. */
  contentStatus?: number | null
  /** The scheduled push that repeats this answer. */
  schTaskId?: Id | null
}

/** A question that is offered in an empty chat. */
export interface AiQueryConfig {
  /** "zly" for the first role, "aqy" for the second. */
  type: string
  query: string
}

export const createAiConversation = (roleId: number) =>
  post<{ id: Id }>('/api/ai/project/conversation/create-my', { roleId })

export const deleteAiConversation = (id: Id) =>
  request({ method: 'DELETE', url: path`/api/ai/project/conversation/delete-my?id=${id}` })

/** The person's conversations; `title` searches, `conversationId` asks for a single one. */
export const getConversationList = (ask: { page: number; size: number; title: string; conversationId: Id }) =>
  read.get<Partial<Records<AiConversation>>>('/api/ai/project/conversation/my-list', ask)

/** How many of the assistant's answers are unread, over all conversations. */
export const getNoReadTotal = () => read.get<number | null>('/api/ai/project/message/query/unread/count')

/** A page of a conversation, the newest message first. */
export const queryContent = (ask: { conversation_id: string; page: number; size: number }) =>
  read.post<{ records?: AiMessage[] | null } | null>('/api/ai/project/message/query/content', ask)

/** An answer as far as the server has written it. */
export const getIncompleteMessage = (messageId: Id) =>
  read.get<AiMessage | null>('/api/ai/project/message/query/content/one', { messageId })

export const updateReadStatus = (messageIds: readonly Id[]) =>
  post('/api/ai/project/message/update/read/status', messageIds)

/** Rates an answer: 1 likes it, 2 doesn't, 0 takes that back. */
export const updateMessageStatus = (messageId: Id, status: number) =>
  get('/api/ai/project/message/update/status', { messageId, status })

export const getDefaultList = () => read.get<AiQueryConfig[] | null>('/api/ai/project/query/config/list')

/** Sends a photo that belongs to a question and answers with its address. */
export async function uploadQuestionPhoto(
  file: string,
  onProgress?: (done: number, whole: number) => void,
): Promise<string> {
  const url = `${aiUrl}/api/ai/project/message/upload/img`
  const { data } = await sendFile<string>({
    url,
    file,
    headers: { token: token() },
    onProgress,
    reads: true,
  })
  if (!data) throw '上传失败，请重试'
  return data
}
