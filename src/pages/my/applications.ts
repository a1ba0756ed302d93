/** An entry of the me tab's grid. */
export interface Application {
  text: string
  /** The name of its picture. */
  images: string
  /** The page that it opens, unless the tab itself does something. */
  path?: string
  /** Only for those who have proved who they are. */
  verified?: boolean
}

const forEverybody: Application[] = [
  { text: '客服热线', images: 'kf.svg' },
  { text: '设置', images: 'sz.svg' },
]

export const applicationsList: Application[] = [
  { text: '我的帖子', images: 'tz.svg', path: '/pages/my/Post/index', verified: true },
  { text: '我的评论', images: 'pinglun.svg', path: '/pages/my/comment', verified: true },
  { text: '圈子', images: 'circle.svg', path: '/pages/circle/index' },
  { text: '扫码进场', images: 'saom.svg', verified: true },
  ...forEverybody,
]

/** What helps those who work on sites, also between two projects. */
export const services: Application[] = [
  { text: '招工找活', images: 'recruit', path: '/pages/recruit/index' },
  { text: '流量卡', images: 'traffic', path: '/pages/internetTraffic/unbound' },
  { text: '私信', images: 'chats', path: '/pages/circle/message/PrivateLetter' },
]

export const guestApplications: Application[] = [{ text: '扫码进场', images: 'saom.svg' }, ...forEverybody]
