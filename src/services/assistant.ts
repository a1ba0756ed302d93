import { withoutMarks } from '@/functions/markdown/plain'
import { offerNotice } from '@/platform/offers'
import { writeQuery } from '@/platform/pages'
import type { AssistantNews } from '@/store/modules/plan'
import { getConversationList, type AiConversation } from '@/utils/api/assistant'

export const isMonitoring = ({ conversationType }: AiConversation) => Number(conversationType) === 1

/** What the page of a conversation is opened with. */
export const queryFor = (conversation: AiConversation) => ({
  roleId: conversation.roleId,
  id: conversation.id,
  title: isMonitoring(conversation) ? 'AI监控' : Number(conversation.roleId) === 1 ? 'AI资料员' : 'AI安全员',
  unreadCount: conversation.unreadCount,
  conversationType: conversation.conversationType,
})

/** What a monitoring has seen may be a danger. */
export async function tellOfMonitoring({ conversationId, unreadCount }: AssistantNews) {
  if (unreadCount === 0) return
  const { data } = await getConversationList({ page: 1, size: 999, conversationId, title: '' })
  const found = data.records?.find(({ id }) => String(id) === String(conversationId))
  if (!found?.messageContent || !isMonitoring(found)) return
  const query = queryFor(found)
  offerNotice({
    title: query.title,
    text: withoutMarks(found.messageContent),
    page: `/pages/aiChat/Information?${writeQuery(query)}`,
    of: { id: String(found.id) },
  })
}
