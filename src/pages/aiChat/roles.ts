import type { AiConversation } from '@/utils/api/assistant'

/** What the assistant can be, by `roleId`. */
export const roles = [
  {
    roleId: 1,
    name: 'AI资料员',
    text: '帮您整理项目人、机、料的业务数据，可生成报表',
    color: 'var(--primary-strong)',
  },
  {
    roleId: 2,
    name: 'AI安全员',
    text: '帮您对现场的图片进行识别，分析各种安全风险并生成分析报告',
    color: 'var(--success)',
  },
] as const

export const isMonitoring = ({ conversationType }: AiConversation) => Number(conversationType) === 1

/** What the page of a conversation is opened with. */
export const queryFor = (conversation: AiConversation) => ({
  roleId: conversation.roleId,
  id: conversation.id,
  title: isMonitoring(conversation) ? 'AI监控' : Number(conversation.roleId) === 1 ? 'AI资料员' : 'AI安全员',
  unreadCount: conversation.unreadCount,
  conversationType: conversation.conversationType,
})
