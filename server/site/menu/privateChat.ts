/*
 * Adds private messages to 工友服务, for ordinary members as well.
 */
import type { MenuPart } from '../menu.ts'

export default {
  工友服务: [{ text: '私信', path: '/pages/circle/message/PrivateLetter', picture: 'chats', members: true }],
} satisfies MenuPart
