import type { Component } from 'vue'
import comments from '~icons/ri/chat-quote-line'
import hotline from '~icons/ri/customer-service-2-line'
import posts from '~icons/ri/article-line'
import scan from '~icons/ri/qr-scan-2-line'
import settings from '~icons/ri/settings-3-line'
import circle from '~icons/ri/team-line'

/** An entry of the me tab's grid. */
export interface Application {
  text: string
  images: Component
  /** The page that it opens, unless the tab itself does something. */
  path?: string
  /** Only for those who have proved who they are. */
  verified?: boolean
}

const forEverybody: Application[] = [
  { text: '客服热线', images: hotline },
  { text: '设置', images: settings },
]

export const applicationsList: Application[] = [
  { text: '我的帖子', images: posts, path: '/pages/my/Post/index', verified: true },
  { text: '我的评论', images: comments, path: '/pages/my/comment', verified: true },
  { text: '圈子', images: circle, path: '/pages/circle/index' },
  { text: '扫码进场', images: scan, verified: true },
  ...forEverybody,
]

export const guestApplications: Application[] = [{ text: '扫码进场', images: scan }, ...forEverybody]
