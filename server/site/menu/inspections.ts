/*
 * Adds inspection and snapshot entries to 质量与安全, a group shared with the forms, and opens them to
 * ordinary members by default.
 */
import type { MenuPart } from '../menu.ts'

export default {
  质量与安全: [
    { text: '质量巡检', path: '/pages/applications/quality/index', picture: 'quality', members: true },
    { text: '安全巡检', path: '/pages/applications/secure/index', picture: 'safety', members: true },
    { text: '随手拍', path: '/pages/applications/Randomclap/index', picture: 'snapshot', members: true },
  ],
} satisfies MenuPart
