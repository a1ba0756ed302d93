import type { Membership } from './projects.ts'

interface MenuEntry {
  id: string
  parentId: string
  text: string
  path: string
  images: string
}

interface MenuGroup {
  id: string
  text: string
  children: MenuEntry[]
}

type Entry = [text: string, path: string, picture: string]

const staging = (text: string, page: string, picture: string): Entry => [
  text,
  `/pages/staging/${page}/index`,
  picture,
]

/** Every module that the app has; ids grow with the order, so new entries go to the end of their group. */
const modules: [group: string, entries: Entry[]][] = [
  [
    '设备监测',
    [
      staging('塔吊监控', 'tower', 'tower'),
      staging('升降机监控', 'lift', 'lift'),
      staging('卸料平台', 'Unloading', 'unloading'),
      staging('临边防护', 'Edgeprotection', 'edge'),
      staging('烟雾监测', 'smart', 'smoke'),
      staging('扬尘噪音', 'noise', 'dust'),
      staging('雾炮喷淋', 'Fot', 'fog'),
      staging('标养室监测', 'Standard', 'curing'),
      staging('用水监测', 'water', 'water'),
      staging('用电监测', 'Electricity', 'power'),
      ['项目待办', '/pages/PendingTasks/index', 'todo'],
      ['告警记录', '/pages/PendingTasks/alarmRecord', 'alarm'],
    ],
  ],
  [
    '视频与识别',
    [
      staging('视频监控', 'videMonitoring', 'camera'),
      ['视频回放', '/pages/staging/videMonitoring/playBack', 'playback'],
      staging('视频追踪', 'trace', 'trace'),
      staging('出入口识别', 'vehicle', 'gate'),
      staging('AI图像识别', 'AI', 'vision'),
      ['智能安全帽', '/pages/staging/Safety/Safety', 'helmet'],
    ],
  ],
  [
    '人员管理',
    [
      staging('实名制考勤', 'realname', 'realname'),
      staging('人脸下发', 'face', 'face'),
      staging('培训预约', 'training', 'training'),
      ['进场管理', '/pages/circle/install/IncreaseEnterprise', 'entry'],
      staging('加入项目', 'addProject', 'join'),
      staging('权限设置', 'authority', 'permission'),
    ],
  ],
  [
    '质量与安全',
    [
      ['质量巡检', '/pages/applications/quality/index', 'quality'],
      ['安全巡检', '/pages/applications/secure/index', 'safety'],
      ['随手拍', '/pages/applications/Randomclap/index', 'snapshot'],
      ['施工日志', '/pages/apply/dynamicModel/index?moduleId=diary', 'diary'],
    ],
  ],
  [
    '智能助手',
    [
      ['AI助手', '/pages/aiChat/index', 'assistant'],
      ['AI对话', '/pages/ai/list', 'chats'],
      staging('定时任务', 'scheduledTask', 'schedule'),
    ],
  ],
  [
    '工友服务',
    [
      ['招工', '/pages/recruit/enterprise/allWork/index', 'recruit'],
      ['发布招工', '/pages/recruit/enterprise/release/index', 'recruit'],
      ['管理招工', '/pages/recruit/manage/index', 'recruit'],
      ['我的找活', '/pages/recruit/MyWork/index', 'jobs'],
      ['发布找活', '/pages/recruit/workrelease/index', 'jobs'],
      ['流量卡', '/pages/internetTraffic/unbound', 'traffic'],
    ],
  ],
]

/** The whole menu of the app. */
export const appMenu: MenuGroup[] = modules.map(([text, entries], place) => {
  const id = String((place + 1) * 100)
  return {
    id,
    text,
    children: entries.map(([text, path, picture], index) => ({
      id: String(Number(id) + index + 1),
      parentId: id,
      text,
      path,
      images: `${picture}.png`,
    })),
  }
})

const all = appMenu.flatMap(({ children }) => children)
export const moduleOf = (id: unknown) => all.find((entry) => entry.id === String(id))

/** The part of the menu that consists of these entries. */
export const menuWith = (ids: ReadonlySet<string>): MenuGroup[] =>
  appMenu
    .map((group) => ({ ...group, children: group.children.filter(({ id }) => ids.has(id)) }))
    .filter(({ children }) => children.length)

/** What somebody may open who doesn't run the project, until they are given more. */
const forMembers = new Set(['301', '303', '403', '404', '501', '502', '601', '604', '605', '606'])

/** The modules that the members of projects were given, by their `projectUserId`. */
export const granted = new Map<string, ReadonlySet<string>>()

export function menuOf({ projectUserId, identityType }: Pick<Membership, 'projectUserId' | 'identityType'>) {
  const given = granted.get(projectUserId)
  if (given) return menuWith(given)
  return identityType === '1' ? appMenu : menuWith(forMembers)
}
