import type { MenuPart } from '../menu.ts'

export default {
  工友服务: [
    { text: '招工', path: '/pages/recruit/enterprise/allWork/index', picture: 'recruit', members: true },
    { text: '发布招工', path: '/pages/recruit/enterprise/release/index', picture: 'recruit' },
    { text: '管理招工', path: '/pages/recruit/manage/index', picture: 'recruit' },
    { text: '我的找活', path: '/pages/recruit/MyWork/index', picture: 'jobs', members: true },
    { text: '发布找活', path: '/pages/recruit/workrelease/index', picture: 'jobs', members: true },
  ],
} satisfies MenuPart
