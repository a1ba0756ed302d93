/*
 * Lists, saves and likes comments over one shared list, where a reply points at the comment it
 * answers through `parent`. Both listing calls filter that list, shape the matches for the viewer
 * and hand the rows to `pageOf`. Saving and liking first look up their target and rely on `refuse`
 * not returning when there is none.
 */
import type {
  PostComment,
  SavedComment,
  commentList,
  commentReplyList,
  CommentLikeSave,
  DeleteCommentSave,
} from '@/utils/api/comments'
import { answers, pageOf, refuse, textOf, type ReplyTo } from '../answers.ts'
import { personOf, type Person } from '../site/people.ts'
import { comment, commentOf, comments, postOf, type Comment } from '../site/posts.ts'
import { timeText } from '../site/time.ts'

const found = (id: unknown) => commentOf(id) ?? refuse('评论已被删除')

/**
 * The viewer may be undefined, and then `isLike` is 0. Replies are counted by a scan of the whole
 * list for each row.
 */
const asSeenBy = (viewer: Person | undefined, one: Comment): PostComment => ({
  id: one.id,
  userId: one.author.id,
  name: one.author.name,
  avater: one.author.avater,
  content: one.content,
  createTime: timeText(one.at),
  likeCount: one.likes.size,
  isLike: viewer && one.likes.has(viewer) ? 1 : 0,
  replyCount: comments.filter(({ parent }) => parent === one).length,
  toUserId: one.to?.id ?? '',
  toName: one.to?.name ?? '',
})

export default answers({
  'POST /app-api/post-comment/page/commentList': ({ guest, body }): ReplyTo<typeof commentList> => {
    // Top-level comments have no parent. `reverse` puts the last saved first and works on the copy
    // made by `filter`, so the shared list keeps its order.
    const onPost = comments.filter(({ post, parent }) => post.id === textOf(body.postId) && !parent).reverse()
    return pageOf(
      onPost.map((one) => asSeenBy(guest, one)),
      body,
    )
  },
  'POST /app-api/post-comment/page/commentReplyList': ({ guest, body }): ReplyTo<typeof commentReplyList> => {
    // Replies stay in list order, unlike the top-level comments.
    const below = comments.filter(({ parent }) => parent?.id === textOf(body.id))
    return pageOf(
      below.map((one) => asSeenBy(guest, one)),
      body,
    )
  },
  'POST /app-api/post-comment/save': ({ me, body }): SavedComment => {
    const post = postOf(body.postId) ?? refuse('帖子已被删除')
    // Text of blanks alone trims to nothing and is refused.
    const content = textOf(body.content).trim() || refuse('请输入内容')
    // A blank parent id means a top-level comment; an id that matches nothing is refused instead
    // of being saved as top-level.
    const parent = textOf(body.parentId) ? found(body.parentId) : undefined
    const to = personOf(body.toUserId)
    const saved = comment({ post, author: me, content, parent, to })
    return {
      id: saved.id,
      content,
      createTime: timeText(saved.at),
      fromId: me.id,
      fromUserName: me.name,
      fromUserAvater: me.avater,
      toId: to?.id ?? '',
      toUserName: to?.name ?? '',
    }
  },
  'POST /app-api/post-comment-like/save': ({ me, body }): ReplyTo<typeof CommentLikeSave> =>
    found(body.commentId).likes.add(me).size,
  'POST /app-api/post-comment-like/delete/:id': ({ me, params }): ReplyTo<typeof DeleteCommentSave> => {
    // `likes` is a set of people, so liking twice counts once and taking back a like that was
    // never given leaves the count as it was.
    const { likes } = found(params.id)
    likes.delete(me)
    return likes.size
  },
})
