import { http } from '@/platform/network'
import { forThisLogin, token } from '@/session'
import { aiUrl } from '@/settings'
import { type ApiResult, heedLogin, path, post, read, request } from '../request'

type Id = string | number

/** A conversation in which each answer comes at once. */
export interface PlainConversation {
  id: Id
  title?: string
  content?: string | null
  isDefault?: boolean
  roleId?: Id | null
  roleAvatar?: string | null
  /** The role's instructions. */
  systemMessage?: string | null
  selected?: boolean
}

export interface AiRole {
  id: Id
  name?: string
  avatar?: string | null
}

export interface PlainMessage {
  /** A whole number that may be too long for one. */
  id: Id
  /** "user" or "assistant". */
  type: string
  content?: string | null
  createTime?: string | number
  serialNo?: Id | null
}

const at = '/ai-api/ai/chat'

export const getConversation = (id: Id) =>
  read.get<PlainConversation | null>(at + path`/conversation/get-my?id=${id}`)
export const createConversation = (role: { roleId?: Id }) => post<Id>(`${at}/conversation/create-my`, role)
export const deleteConversation = (id: Id) =>
  request<boolean>({ method: 'DELETE', url: at + path`/conversation/delete-my?id=${id}` })
export const getConversationList = () => read.get<PlainConversation[] | null>(`${at}/conversation/my-list`)

export const getRoleList = () =>
  read.get<{ list?: AiRole[] | null } | null>('/ai-api/ai/chat-role/my-page', {
    pageNo: 1,
    pageSize: 50,
    category: '',
    name: '',
    publicStatus: true,
  })

/** A page of what was said, the latest first; `total` is "0" once there is nothing more. */
export const getMessagePage = (conversationId: Id, pageNo: number) =>
  read.get<{ list?: PlainMessage[] | null; total?: string | number } | null>(`${at}/message/page`, {
    conversationId,
    pageNo,
    pageSize: 10,
  })

/** Asks, and gives the whole answer. */
export async function sendMessage(conversationId: Id, content: string): Promise<string> {
  const sent = http({
    url: `${aiUrl}${at}/message/send`,
    method: 'POST',
    headers: { Token: token(), 'Client-Type': 'app' },
    data: { conversationId, content, useContext: true },
    timeout: 15_000,
  })
  const { body } = await forThisLogin(sent)
  const { code, data, msg } = (body ?? {}) as Partial<ApiResult<{ receive?: { content?: string } } | null>>
  heedLogin(code)
  if (!data?.receive?.content) throw msg || '没有收到回答，请重试'
  return data.receive.content
}
