/*
 * Adds entries for managing people to 人员管理; without `members`, they stay out of the ordinary
 * members' default menu.
 */
import type { MenuPart } from '../menu.ts'

export default {
  人员管理: [
    { text: '进场管理', path: '/pages/circle/install/IncreaseEnterprise', picture: 'entry' },
    { text: '加入项目', path: '/pages/staging/addProject/index', picture: 'join' },
    { text: '权限设置', path: '/pages/staging/authority/index', picture: 'permission' },
  ],
} satisfies MenuPart
