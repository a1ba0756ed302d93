import { answers, pageOf, refuse, textOf, type Ask } from '../answers.ts'
import { personOf } from '../site/people.ts'

/** Who follows whom: the followers' ids by the id of the person they follow. */
const followers = new Map([['1002', new Set(['1001', '1003'])]])

const followersOf = (id: string) => {
  const known = followers.get(id) ?? new Set<string>()
  followers.set(id, known)
  return known
}

const comments = [
  ['1001', '三号楼混凝土浇筑完成', '辛苦了，注意养护。', '2026-12-29 17:42:10'],
  ['1001', '明天上午八点安全例会', '收到，准时参加。', '2026-12-28 19:05:33'],
  ['1003', '食堂本周菜单', '红烧肉能不能多一天？', '2026-12-27 12:16:48'],
].map(([userId, postContent, commentContent, createTime], at) => ({
  userId,
  postId: String(9001 + at),
  postContent,
  picUrl: '[]',
  commentContent,
  createTime,
}))

/** The workers that were added by hand, with their new ids. */
const workers = new Map<string, unknown>()

function addWorker({ me, body }: Ask): string {
  if (!textOf(body.personnelName)) refuse('请填写姓名')
  const id = String(70_001 + workers.size)
  workers.set(id, { ...body, id, createdBy: me.id })
  return id
}

export default answers({
  'POST /app-api/user-follow/save': ({ me, body }) => {
    const person = personOf(body.toId) ?? refuse('用户不存在')
    if (person === me) refuse('不能关注自己')
    return followersOf(person.id).add(me.id).size
  },
  'GET /app-api/user-follow/unfollow/:id': ({ me, params }) => {
    const known = followersOf(params.id ?? '')
    known.delete(me.id)
    return known.size
  },
  'POST /app-api/post-comment/comment_list': ({ me, body }) =>
    pageOf(
      comments.filter((comment) => comment.userId === me.id),
      body,
    ),
  'GET /app-api/message/updateStatusToRead/:id': ({ me }) => void me,
  'POST /project-api/project-personnel/save': addWorker,
  'POST /app-api/community-user/adminSave': (ask) => void addWorker(ask),
})
