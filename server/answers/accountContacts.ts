/*
 * Lets a person follow and unfollow others, and lists the comments that they wrote themselves.
 * Followers are kept with the person who is followed, so both follow calls change that person's
 * set and reply with its new size.
 */
import type { save, deletes, ContentList } from '@/common/common'
import { answers, pageOf, refuse, type ReplyTo } from '../answers.ts'
import { followersOf } from '../site/follows.ts'
import { personOf } from '../site/people.ts'
import { comments } from '../site/posts.ts'
import { timeText } from '../site/time.ts'

const found = (id: unknown) => personOf(id) ?? refuse('用户不存在')

export default answers({
  'POST /app-api/user-follow/save': ({ me, body }): ReplyTo<typeof save> => {
    const person = found(body.toId)
    if (person === me) refuse('不能关注自己')
    // A set holds each follower once: following again leaves the count as it was.
    return followersOf(person).add(me).size
  },
  'GET /app-api/user-follow/unfollow/:id': ({ me, params }): ReplyTo<typeof deletes> => {
    const followers = followersOf(found(params.id))
    followers.delete(me)
    return followers.size
  },
  'POST /app-api/post-comment/comment_list': ({ me, body }): ReplyTo<typeof ContentList> => {
    // `filter` makes a new list, so `reverse` leaves the shared comments in their order.
    const own = comments.filter(({ author }) => author === me).reverse()
    return pageOf(
      own.map(({ post, content, at }) => ({
        userId: me.id,
        postId: post.id,
        postContent: post.content,
        picUrl: JSON.stringify(post.pictures),
        commentContent: content,
        createTime: timeText(at),
      })),
      body,
    )
  },
  'GET /app-api/message/updateStatusToRead/:id': ({ me }) => void me,
})
