/*
 * Fills the group 智能助手 with entries that all carry `members`, so their ids land in `forMembers`
 * when the menu is built.
 */
import type { MenuPart } from '../menu.ts'

export default {
  智能助手: [
    { text: 'AI助手', path: '/pages/aiChat/index', picture: 'assistant', members: true },
    { text: 'AI对话', path: '/pages/ai/list', picture: 'chats', members: true },
    { text: '定时任务', path: '/pages/staging/scheduledTask/index', picture: 'schedule', members: true },
  ],
} satisfies MenuPart
