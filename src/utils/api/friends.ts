import { read } from '../request'
import type { PageRequest, RecordPage } from './paging'

export interface FollowUser {
  id: string
  name: string
  avater: string
  /** "true" when the user follows this fan too. */
  whetherFollow?: string
}

export interface Friend {
  /** The friend's id in instant messaging. */
  id: string
  friendName: string
  avater: string
}

/** Whom the user follows. */
export const follow = (ask: PageRequest) =>
  read.post<RecordPage<FollowUser>>('/app-api/user-follow/follow', ask)

/** Who follows the user. */
export const fans = (ask: PageRequest) => read.post<RecordPage<FollowUser>>('/app-api/user-follow/fans', ask)

export const appFirend = (ask: PageRequest & { friendName: string }) =>
  read.post<RecordPage<Friend>>('/app-api/appFirend/page', ask)
