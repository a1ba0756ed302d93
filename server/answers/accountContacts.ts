import { randomUUID } from 'node:crypto'
import type { save, deletes, ContentList } from '@/common/common'
import { answers, pageOf, refuse, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { register } from '../site/accounts.ts'
import { followersOf } from '../site/follows.ts'
import { administers, join, membershipIn, readAbout } from '../site/memberships.ts'
import { personByMobile, personOf } from '../site/people.ts'
import { companyOf, departmentOf } from '../site/projectCompanies.ts'
import { comments } from '../site/posts.ts'
import { timeText } from '../site/time.ts'

const found = (id: unknown) => personOf(id) ?? refuse('用户不存在')

/** An administrator adds a worker by hand, who may have an account already. */
function addWorker({ me, body }: Ask): string {
  const text = (key: string) => textOf(body[key])
  const projectId = text('projectId')
  if (!administers(me, projectId)) refuse('没有权限')
  const name = text('personnelName') || refuse('请填写姓名')
  const company = companyOf(body.companyId || body.projectCompanyId) ?? refuse('请选择企业')
  const department = departmentOf(body.deptId) ?? refuse('请选择部门/班组')
  const mobile = text('phoneNo') || refuse('请填写手机号')
  const known = personByMobile(mobile)
  if (known && membershipIn(projectId, known)) refuse('该工人已在项目中')
  const person =
    known ??
    Object.assign(register(mobile, randomUUID()), {
      name,
      gender: body.gender === 2 ? '2' : '1',
      nation: text('nationName'),
      address: text('address'),
      idCardNo: text('idCardNo'),
      avater: text('avater'),
    })
  const place = { projectId, personId: person.id, company, department, postName: text('postName') }
  return join({ ...place, about: readAbout(body) }).projectUserId
}

export default answers({
  'POST /app-api/user-follow/save': ({ me, body }): ReplyTo<typeof save> => {
    const person = found(body.toId)
    if (person === me) refuse('不能关注自己')
    return followersOf(person).add(me).size
  },
  'GET /app-api/user-follow/unfollow/:id': ({ me, params }): ReplyTo<typeof deletes> => {
    const followers = followersOf(found(params.id))
    followers.delete(me)
    return followers.size
  },
  'POST /app-api/post-comment/comment_list': ({ me, body }): ReplyTo<typeof ContentList> => {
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
  'POST /project-api/project-personnel/save': addWorker,
  'POST /app-api/community-user/adminSave': (ask) => void addWorker(ask),
})
