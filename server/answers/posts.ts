import type {
  CommunityPost,
  PostNotice,
  communityPostPage,
  PageInfo,
  myPostList,
  isCreatePostUser,
  likesave,
  DeleteLikeSave,
  LikeList,
  ContentList,
} from '@/utils/api/posts'
import { addressesIn, answers, pageOf, refuse, slice, textOf, type ReplyTo } from '../answers.ts'
import { communityOf, everyones, roleIn } from '../site/communities.ts'
import { administers, membershipIn } from '../site/memberships.ts'
import type { Person } from '../site/people.ts'
import {
  comments,
  commentsOn,
  isPublic,
  postOf,
  posts,
  publish,
  removePost,
  type Post,
} from '../site/posts.ts'
import { sinceThen, timeText } from '../site/time.ts'

const found = (id: unknown) => postOf(id) ?? refuse('帖子已被删除')

const manages = (me: Person, communityId: string) => administers(me, communityOf(communityId)?.projectId)

const asSeenBy = (viewer: Person | undefined, post: Post): CommunityPost => ({
  id: post.id,
  communityId: post.communityId,
  userId: post.author.id,
  name: post.author.name,
  avater: post.author.avater,
  content: post.content,
  picUrl: JSON.stringify(post.pictures),
  top: Number(post.pinned),
  publishTime: timeText(post.at),
  commentCount: commentsOn(post).length,
  likeCount: post.likes.size,
  isLike: viewer && post.likes.has(viewer) ? 1 : 0,
  ...(viewer === post.author && { contentReviewStatus: post.review ?? '2', dynamic: sinceThen(post.at) }),
})

const orders: Record<string, (post: Post) => number> = {
  newPost: ({ at }) => at,
  commentMax: (post) => commentsOn(post).length,
  likeMax: ({ likes }) => likes.size,
}

function feed(viewer: Person | undefined, ask: Record<string, unknown>) {
  const order = orders[textOf(ask.postSortType)] ?? orders.newPost!
  const all = posts
    .filter((post) => post.communityId === textOf(ask.communityId) && isPublic(post))
    .sort((one, other) => order(other) - order(one))
  const others = all.filter(({ pinned }) => !pinned)
  return {
    postTop: all.filter(({ pinned }) => pinned).map((post) => asSeenBy(viewer, post)),
    postList: { records: slice(others, ask).map((post) => asSeenBy(viewer, post)), total: others.length },
  }
}

const notice = (post: Post, person: Person, at: number): PostNotice => ({
  userId: person.id,
  userName: person.name,
  userPic: person.avater,
  createTime: timeText(at),
  postId: post.id,
  postContent: post.content,
  picUrl: JSON.stringify(post.pictures),
})

export default answers({
  'POST /app-api/post/communityPostPage': ({ guest, body }): ReplyTo<typeof communityPostPage> =>
    guest || body.communityId === everyones.id ? feed(guest, body) : refuse('未提供token', 401),
  'POST /app-api/post/info/:id': ({ guest, params }): ReplyTo<typeof PageInfo> => {
    const post = found(params.id)
    const place = membershipIn(communityOf(post.communityId)?.projectId, post.author)
    return { ...asSeenBy(guest, post), personnelType: place?.postName }
  },
  'POST /app-api/post/save': ({ me, body }) => {
    const community = communityOf(body.communityId) ?? refuse('圈子不存在')
    if (roleIn(community, me) === undefined) refuse('您不是该圈子的成员')
    const content = textOf(body.content).trim() || refuse('请输入内容')
    const post = { communityId: community.id, author: me, content, pictures: addressesIn(body.picUrl) }
    return publish({ ...post, pinned: body.top === '1' && manages(me, community.id) }).id
  },
  'POST /app-api/post/delete': ({ me, body }) => {
    const post = found(body.id)
    if (post.author !== me && !manages(me, post.communityId)) refuse('没有权限删除')
    removePost(post)
  },
  'POST /app-api/post/postt': ({ me, body }) => {
    const post = found(body.id)
    if (!manages(me, post.communityId)) refuse('没有权限置顶')
    post.pinned = body.top === '1'
  },
  'POST /app-api/post/page/myPostList': ({ me, body }): ReplyTo<typeof myPostList> => {
    const own = posts.filter(({ author }) => author === me).reverse()
    return pageOf(
      own.map((post) => asSeenBy(me, post)),
      body,
    )
  },
  'POST /app-api/post/isCreatePostUser/:id': ({ me, params }): ReplyTo<typeof isCreatePostUser> =>
    Number(found(params.id).author === me),

  'POST /app-api/post-like/save': ({ me, body }): ReplyTo<typeof likesave> =>
    found(body.postId).likes.add(me).size,
  'GET /app-api/post-like/delete/:id': ({ me, params }): ReplyTo<typeof DeleteLikeSave> => {
    const { likes } = found(params.id)
    likes.delete(me)
    return likes.size
  },

  'POST /app-api/post-like/like_list': ({ me, body }): ReplyTo<typeof LikeList> => {
    const liked = posts.filter(({ author }) => author === me).reverse()
    return pageOf(
      liked.flatMap((post) => [...post.likes].map((liker) => notice(post, liker, post.at + 3_600_000))),
      body,
    )
  },
  'POST /app-api/post-comment/content_list': ({ me, body }): ReplyTo<typeof ContentList> => {
    const received = comments.filter(({ post, author }) => post.author === me && author !== me).reverse()
    return pageOf(
      received.map(({ post, author, at, content }) => ({
        ...notice(post, author, at),
        commentContent: content,
      })),
      body,
    )
  },
})
