/*
 * Lists whom a person follows, who follows them, and their friends, each as one page. The two
 * follow lists share a row shape that depends on the person asking.
 */
import type { FollowUser, Friend, follow, fans, appFirend } from '@/utils/api/friends'
import { answers, pageOf, textOf, type ReplyTo } from '../answers.ts'
import { followedBy, followersOf } from '../site/follows.ts'
import { people, type Person } from '../site/people.ts'
import { areFriends } from '../site/privateMessages.ts'

/**
 * whetherFollow tells whether the person asking follows the one in the row, as the text 'true' or
 * 'false', not as a boolean.
 */
const row = ({ id, name, avater }: Person, me: Person): FollowUser => ({
  id,
  name,
  avater,
  whetherFollow: String(followedBy(me).some((one) => one.id === id)),
})

export default answers({
  'POST /app-api/user-follow/follow': ({ me, body }): ReplyTo<typeof follow> =>
    pageOf(
      followedBy(me).map((one) => row(one, me)),
      body,
    ),
  'POST /app-api/user-follow/fans': ({ me, body }): ReplyTo<typeof fans> =>
    pageOf(
      [...followersOf(me)].map((one) => row(one, me)),
      body,
    ),
  'POST /app-api/appFirend/page': ({ me, body }): ReplyTo<typeof appFirend> => {
    // Friends are found by testing everyone against the person asking. Their rows carry userCode
    // as the id, unlike the follow lists, which carry the person's id.
    const friends = people.filter((one) => areFriends(me, one) && one.name.includes(textOf(body.friendName)))
    return pageOf(
      friends.map(({ userCode, name, avater }): Friend => ({ id: userCode, friendName: name, avater })),
      body,
    )
  },
})
