/*
 * Adds attendance, face and training entries to 人员管理; the face entry lacks `members`, so
 * `menuWith(forMembers)` drops it.
 */
import type { MenuPart } from '../menu.ts'

export default {
  人员管理: [
    { text: '实名制考勤', path: '/pages/staging/realname/index', picture: 'realname', members: true },
    { text: '人脸下发', path: '/pages/staging/face/index', picture: 'face' },
    { text: '培训预约', path: '/pages/staging/training/index', picture: 'training', members: true },
  ],
} satisfies MenuPart
