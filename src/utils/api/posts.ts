import { get, path, post, read } from '../request'
import type { Since } from './community'
import type { PageRequest, RecordPage, Records } from './paging'

export interface CommunityPost {
  id: string
  communityId: string
  userId: string
  name: string
  avater: string
  personnelType?: string
  content: string
  /** A list of picture addresses, as JSON text. */
  picUrl: string
  /** 1 while the post is pinned. */
  top: number
  publishTime: string
  commentCount: number
  likeCount: number
  isLike: 0 | 1
  /** "0" was refused, "1" has passed; only the author learns it. */
  contentReviewStatus?: string
  dynamic?: Since
}

export type PostOrder = 'newPost' | 'commentMax' | 'likeMax'

export interface PostForm {
  communityId: string
  content: string
  top?: string
  picUrl: string
}

/** Somebody liked a post of the user's, or commented on it. */
export interface PostNotice {
  userId: string
  userName: string
  userPic: string
  createTime: string
  postId: string
  postContent: string
  picUrl: string
  commentContent?: string
}

/** The pinned posts belong above the first page; the total doesn't count them. */
export const communityPostPage = (ask: PageRequest & { postSortType: PostOrder; communityId: string }) =>
  read.post<{ postTop: CommunityPost[]; postList: Records<CommunityPost> }>(
    '/app-api/post/communityPostPage',
    ask,
  )

export const PostSave = (form: PostForm) => post('/app-api/post/save', form)
export const PostDelete = (ask: { id: string }) => post('/app-api/post/delete', ask)
/** Pins a post above the others, or takes it from there. */
export const postt = (ask: { id: string; top: '0' | '1' }) => post('/app-api/post/postt', ask)

/** One post. */
export const PageInfo = (postId: string) => read.post<CommunityPost>(path`/app-api/post/info/${postId}`)

export const myPostList = (ask: PageRequest) =>
  read.post<RecordPage<CommunityPost>>('/app-api/post/page/myPostList', ask)

/** 1 when the user wrote the post. */
export const isCreatePostUser = (postId: string) =>
  read.post<number>(path`/app-api/post/isCreatePostUser/${postId}`)

/** Likes a post, and answers with its new number of likes. */
export const likesave = (ask: { postId: string }) => post<number>('/app-api/post-like/save', ask)
/** Takes the like of a post back, and answers with its new number of likes. */
export const DeleteLikeSave = (postId: string) => get<number>(path`/app-api/post-like/delete/${postId}`)

/** Who liked one's posts. */
export const LikeList = (ask: PageRequest) =>
  read.post<RecordPage<PostNotice>>('/app-api/post-like/like_list', ask)

/** Who commented on one's posts. */
export const ContentList = (ask: PageRequest) =>
  read.post<RecordPage<PostNotice>>('/app-api/post-comment/content_list', ask)
