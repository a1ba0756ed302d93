/*
 * Adds an approval entry to 工友服务 that ordinary members get by default.
 */
import type { MenuPart } from '../menu.ts'

export default {
  工友服务: [{ text: '审批', path: '/pages_examine/index', picture: 'approve', members: true }],
} satisfies MenuPart
