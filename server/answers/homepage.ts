/*
 * Fills a person's home page: the profile with its counts, the public posts, and the projects they
 * joined. Each handler looks the person up by the id in the path first, and an unknown id is
 * refused.
 */
import type { homePagePost, homePageSpoor, homePageUser } from '@/utils/api/homepage'
import { answers, refuse, type ReplyTo } from '../answers.ts'
import { followedBy, followersOf } from '../site/follows.ts'
import { membershipsOf } from '../site/memberships.ts'
import { personOf } from '../site/people.ts'
import { commentsOn, isPublic, posts } from '../site/posts.ts'
import { projectOf } from '../site/projects.ts'
import { sinceThen, timeText } from '../site/time.ts'

const found = (id: unknown) => personOf(id) ?? refuse('用户不存在')

/**
 * Names only the largest unit that is not zero: 1 day and 5 hours reads 1天前, and less than a
 * minute 刚刚.
 */
function howLong(at: number) {
  const { days, hours, minutes } = sinceThen(at)
  return days ? `${days}天前` : hours ? `${hours}小时前` : minutes ? `${minutes}分钟前` : '刚刚'
}

/**
 * The filter makes a new array, so reversing it leaves the shared posts in their order.
 */
const postsBy = (id: string) => posts.filter((post) => post.author.id === id && isPublic(post)).reverse()

export default answers({
  'GET /app-api/user/homePageUser/:id': ({ guest, params }): ReplyTo<typeof homePageUser> => {
    const person = found(params.id)
    // whetherFollow has three values: null on the guest's own page, 1 if the guest follows this
    // person, and 0 if not or if there is no guest.
    return {
      userId: person.id,
      userCode: person.userCode,
      name: person.name,
      avater: person.avater,
      gender: person.gender === '2' ? '女' : '男',
      nativePlace: person.nativePlace,
      projectCount: membershipsOf(person).length,
      postCount: postsBy(person.id).length,
      followCount: followedBy(person).length,
      fansCount: followersOf(person).size,
      whetherFollow: person === guest ? null : guest && followersOf(person).has(guest) ? 1 : 0,
    }
  },
  'GET /app-api/user/homePagePost/:id': ({ params }): ReplyTo<typeof homePagePost> =>
    postsBy(found(params.id).id).map((post) => ({
      postId: post.id,
      content: post.content,
      picUrl: JSON.stringify(post.pictures),
      publishHowLong: howLong(post.at),
      commentCount: commentsOn(post).length,
      likeCount: post.likes.size,
    })),
  'GET /app-api/user/homePageSpoor/:id': ({ params }): ReplyTo<typeof homePageSpoor> =>
    membershipsOf(found(params.id)).map(({ projectId, postName, joinedAt }) => ({
      projectName: projectOf(projectId)?.name ?? '',
      postName,
      inTime: timeText(joinedAt),
    })),
})
