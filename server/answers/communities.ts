/*
 * Answers the calls about communities: their list and details, the settings that administrators
 * change, a person's role and the alert lines about their posts. A community is looked up by its
 * own id, but its settings and rights hang on its `projectId`, so the handlers go through `found`
 * to get from one to the other. Setting changes pass through `settingsFor`, which checks the
 * rights and hands out the settings object that the handler then writes to.
 */
import type {
  community,
  constructionCommunity,
  communityInfo,
  newlyJoinCommunity,
  messageAlert,
} from '@/utils/api/community'
import { answers, numberOf, pageOf, refuse, type ReplyTo } from '../answers.ts'
import { communitiesOf, communityOf, describe, everyones, roleIn } from '../site/communities.ts'
import { settingsOf } from '../site/communitySettings.ts'
import { followedBy, followersOf } from '../site/follows.ts'
import { administers } from '../site/memberships.ts'
import type { Person } from '../site/people.ts'
import { comments, posts } from '../site/posts.ts'

const found = (id: unknown) => communityOf(id) ?? refuse('圈子不存在')

/** What a community's administrators may change. */
function settingsFor(me: Person, id: unknown) {
  // An unknown community is refused before the rights are checked, as the check needs its
  // `projectId`.
  const { projectId } = found(id)
  if (!administers(me, projectId)) refuse('只有管理员可以修改')
  return settingsOf(projectId)
}

/** The latest that others did to somebody's posts, in one line. */
function alertsOf(me: Person) {
  // People are compared as objects, so `me` must be the same instance that the posts hold as their
  // author.
  const own = posts.filter(({ author }) => author === me)
  // Takes the last own post in list order that has a like, then the last person in its set, which
  // keeps the order of adding. Without a liked post the list is empty and `liker` undefined.
  const liker = [...(own.filter(({ likes }) => likes.size).at(-1)?.likes ?? [])].at(-1)
  // Somebody's comments on their own posts are left out, so they are not alerted to themselves.
  const last = comments.filter(({ post, author }) => post.author === me && author !== me).at(-1)
  return {
    likeLast: liker ? `${liker.name}赞了您的帖子` : '暂无点赞',
    commentLast: last ? `${last.author.name}：${last.content}` : '暂无评论',
    followCount: followedBy(me).length,
    fansCount: followersOf(me).size,
  }
}

export default answers({
  'POST /app-api/community/page': ({ me, body }): ReplyTo<typeof community> => {
    // Who waits to be let in is the administrators' business.
    const rows = communitiesOf(me).map((one) => ({
      ...describe(one),
      ...(!administers(me, one.projectId) && { applyCount: 0 }),
    }))
    // `pageOf` names its rows `record`, while this call answers with `records`.
    const { record: records, total } = pageOf(rows, body)
    return { records, total }
  },
  'POST /app-api/community/constructionCommunity': (): ReplyTo<typeof constructionCommunity> =>
    describe(everyones),
  'POST /app-api/community/info/:id': ({ params }): ReplyTo<typeof communityInfo> =>
    describe(found(params.id)),
  'POST /app-api/community/needApplyOn': ({ me, body }) => {
    // Assigning to the object that `settingsFor` returns is the whole save; nothing is written
    // back afterwards.
    settingsFor(me, body.id).needApply = numberOf(body.needApply)
  },
  'POST /app-api/community/privacy/:id': ({ me, params }) =>
    me && settingsOf(found(params.id).projectId).showsPhones,
  'POST /app-api/community/privacy': ({ me, body }) => {
    // The string '1' turns this on; any other value, the number 1 included, turns it off.
    settingsFor(me, body.communityId).showsPhones = body.showType === '1'
  },
  'POST /app-api/community-user/communityUserType': ({ me, query }) =>
    roleIn(found(query.communityId), me) ?? refuse('您不是该圈子的成员'),
  'POST /app-api/appCommunityUserInfo/newlyJoinCommunity': ({ guest }): ReplyTo<typeof newlyJoinCommunity> =>
    guest ? false : refuse('未提供token'),
  'GET /app-api/user/messageAlert': ({ me }): ReplyTo<typeof messageAlert> => alertsOf(me),
})
