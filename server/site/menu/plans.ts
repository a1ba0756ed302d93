/*
 * Adds the notice board to 工友服务, for ordinary members too.
 */
import type { MenuPart } from '../menu.ts'

export default {
  工友服务: [{ text: '公告栏', path: '/pages/plan/noticeBoard/index', picture: 'tz', members: true }],
} satisfies MenuPart
