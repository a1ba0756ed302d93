import { path, post, read } from '../request'
import type { PageRequest, Records } from './paging'

/** How long ago something happened. */
export interface Since {
  days: number
  hours: number
  minutes: number
}

export interface Community {
  id: string
  name: string
  /** "项目" is the community of a project. */
  typeName: string
  peopleCount: number
  /** Join applications that wait for a decision. */
  applyCount?: number
  dynamic?: Since
}

export interface CommunityDetail extends Community {
  projectId: string
  projectType: string
  postCount: number
  likeCount: number
  updateTime: string
  /** Whoever was invited waits for an administrator: 1, or 0. */
  needApply: number
}

/** 0 is the super administrator, 1 an administrator, 2 a member. */
export type CommunityRole = 0 | 1 | 2

export interface MessageAlert {
  likeLast: string
  commentLast: string
  followCount: number
  fansCount: number
}

export const community = (ask: PageRequest) => read.post<Records<Community>>('/app-api/community/page', ask)

/** The community of all building sites, which guests may read too. */
export const constructionCommunity = () => read.post<Community>('/app-api/community/constructionCommunity')

export const communityInfo = (id: string) =>
  read.post<CommunityDetail>(path`/app-api/community/info/${id}`, id)

/** The user's role in a community; rejects for whoever is no member. */
export const communityUserType = (communityId: string) =>
  read.post<CommunityRole>(
    path`/app-api/community-user/communityUserType?communityId=${communityId}`,
    communityId,
  )

/** Whether the user newly joined a community. */
export const newlyJoinCommunity = () => read.post<unknown>('/app-api/appCommunityUserInfo/newlyJoinCommunity')

/** What others did to the user's posts and how many people follow. */
export const messageAlert = () => read.get<MessageAlert>('/app-api/user/messageAlert')

/** Whether whoever was invited waits for an administrator. */
export const reqNeedApplyOn = (ask: { needApply: '0' | '1'; id: string; projectId: string }) =>
  post('/app-api/community/needApplyOn', ask)

/** Whether the members' phone numbers are shown. */
export const reqSearchPhone = (communityId: string) =>
  read.post<unknown>(path`/app-api/community/privacy/${communityId}`)

export const reqPhoneIsShow = (ask: { showType: '0' | '1'; communityId: string }) =>
  post('/app-api/community/privacy', ask)
