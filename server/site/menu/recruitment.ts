/*
 * Adds the recruitment pages to 工友服务, for ordinary members too. Their order here is the order in
 * the menu, and it also decides the ids they get.
 */
import type { MenuPart } from '../menu.ts'

export default {
  工友服务: [
    { text: '招工', path: '/pages/recruit/index', picture: 'recruit', members: true },
    { text: '管理招工', path: '/pages/recruit/manage/index', picture: 'recruit', members: true },
    { text: '收藏招工', path: '/pages/recruit/collectJob/index', picture: 'recruit', members: true },
    { text: '我的找活', path: '/pages/recruit/MyWork/index', picture: 'jobs', members: true },
    { text: '收藏找活', path: '/pages/recruit/collectWork/index', picture: 'jobs', members: true },
  ],
} satisfies MenuPart
