/*
 * Fills 视频与识别 with camera entries. None sets `members`, so somebody without a grant sees them only
 * with `identityType` '1', and for others the group is left out if it stays empty.
 */
import type { MenuPart } from '../menu.ts'

export default {
  视频与识别: [
    { text: '视频监控', path: '/pages/staging/videMonitoring/index', picture: 'camera' },
    { text: '视频回放', path: '/pages/staging/videMonitoring/playBack', picture: 'playback' },
    { text: '视频追踪', path: '/pages/staging/trace/index', picture: 'trace' },
    { text: '出入口识别', path: '/pages/staging/vehicle/index', picture: 'gate' },
    { text: 'AI图像识别', path: '/pages/staging/AI/index', picture: 'vision' },
    { text: '智能安全帽', path: '/pages/staging/Safety/Safety', picture: 'helmet' },
  ],
} satisfies MenuPart
