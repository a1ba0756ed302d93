/*
 * Fills 设备监测, the first group of the menu, with device pages, pending tasks and alarms. No entry
 * sets `members`, so ordinary members need a grant to see them. An entry's id is its group's
 * number plus its place, so inserting one in the middle shifts the ids after it, which `granted`
 * refers to.
 */
import type { MenuPart } from '../menu.ts'

export default {
  设备监测: [
    { text: '塔吊监控', path: '/pages/staging/tower/index', picture: 'tower' },
    { text: '升降机监控', path: '/pages/staging/lift/index', picture: 'lift' },
    { text: '卸料平台', path: '/pages/staging/Unloading/index', picture: 'unloading' },
    { text: '临边防护', path: '/pages/staging/Edgeprotection/index', picture: 'edge' },
    { text: '烟雾监测', path: '/pages/staging/smart/index', picture: 'smoke' },
    { text: '扬尘噪音', path: '/pages/staging/noise/index', picture: 'dust' },
    { text: '雾炮喷淋', path: '/pages/staging/Fot/index', picture: 'fog' },
    { text: '标养室监测', path: '/pages/staging/Standard/index', picture: 'curing' },
    { text: '用水监测', path: '/pages/staging/water/index', picture: 'water' },
    { text: '用电监测', path: '/pages/staging/Electricity/index', picture: 'power' },
    { text: '项目待办', path: '/pages/PendingTasks/index', picture: 'todo' },
    { text: '告警记录', path: '/pages/PendingTasks/alarmRecord', picture: 'alarm' },
  ],
} satisfies MenuPart
