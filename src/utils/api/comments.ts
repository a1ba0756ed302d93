import { path, post, read } from '../request'
import type { PageRequest, RecordPage } from './paging'

export interface PostComment {
  id: string
  userId: string
  name: string
  avater: string
  content: string
  createTime: string
  likeCount: number
  isLike: 0 | 1
  replyCount?: number
  /** Whom a reply answers. */
  toUserId?: string
  toName?: string
}

export interface CommentForm {
  content: string
  postId: string
  /** The comment that a reply stands below; empty for a comment on the post. */
  parentId: string
  toUserId: string
  /** "1" comments on the post, "0" replies to somebody. */
  status: '0' | '1'
}

export interface SavedComment {
  id: string
  content: string
  createTime?: string
  fromId: string
  fromUserName: string
  fromUserAvater: string
  toId: string
  toUserName: string
}

export const commentList = (ask: PageRequest & { postId: string }) =>
  read.post<RecordPage<PostComment>>('/app-api/post-comment/page/commentList', ask)

/** The replies below the comment `id`. */
export const commentReplyList = (ask: PageRequest & { id: string }) =>
  read.post<RecordPage<PostComment>>('/app-api/post-comment/page/commentReplyList', ask)

export const CommentSave = (form: CommentForm) => post<SavedComment>('/app-api/post-comment/save', form)

/** Likes a comment, and answers with its new number of likes. */
export const CommentLikeSave = (ask: { commentId: string }) =>
  post<number>('/app-api/post-comment-like/save', ask)

/** Takes the like of a comment back, and answers with its new number of likes. */
export const DeleteCommentSave = (commentId: string) =>
  post<number>(path`/app-api/post-comment-like/delete/${commentId}`)
