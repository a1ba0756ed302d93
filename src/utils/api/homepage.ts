import { path, read } from '../request'

/** Somebody as the community knows them. */
export interface HomePageUser {
  userId: string
  /** Also their name in instant messaging. */
  userCode: string
  name: string
  avater?: string | null
  /** "男" or "女". */
  gender?: string | null
  nativePlace?: string | null
  projectCount?: number
  postCount?: number
  followCount?: number
  fansCount?: number
  /** Whether the viewer follows them; `null` on the viewer's own page. */
  whetherFollow: 0 | 1 | null
}

export interface HomePagePost {
  postId: string
  content: string
  /** A list of picture addresses, as JSON text. */
  picUrl: string
  publishHowLong: string
  commentCount: number
  likeCount: number
}

/** A project that somebody worked on. */
export interface SpoorRecord {
  projectName: string
  postName: string
  inTime: string
}

export const homePageUser = (id: string) => read.get<HomePageUser>(path`/app-api/user/homePageUser/${id}`)
export const homePagePost = (id: string) => read.get<HomePagePost[]>(path`/app-api/user/homePagePost/${id}`)
export const homePageSpoor = (id: string) => read.get<SpoorRecord[]>(path`/app-api/user/homePageSpoor/${id}`)
