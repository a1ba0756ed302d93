/*
 * Lists a project's ordinary members, promotes them and hands over its ownership. The handlers
 * read and write `role` on the membership itself: 0 is the owner, 1 an administrator and 2 an
 * ordinary member. Each handler checks the caller's rights before it touches a member.
 */
import type { reqCommonList } from '@/utils/api/administrators'
import { answers, refuse, textOf, type ReplyTo } from '../answers.ts'
import { administers, memberOf, membershipIn, membersOf } from '../site/memberships.ts'
import { personOf } from '../site/people.ts'

export default answers({
  'POST /app-api/community-user/normalUserList': ({ me, body }): ReplyTo<typeof reqCommonList> => {
    if (!administers(me, body.projectId)) refuse('没有权限')
    return membersOf(body.projectId)
      .filter(({ role }) => role === 2)
      .map(({ projectUserId, personId, postName, department }) => {
        // A membership whose person is not found still gives a row, with empty fields, so the name
        // filter below can run on it.
        const { name = '', avater = '', gender = '' } = personOf(personId) ?? {}
        return {
          ...{ personnelId: projectUserId, name, avater, gender, postName },
          deptName: department.departmentName,
        }
      })
      .filter(({ name }) => name.includes(textOf(body.userName)))
  },
  'POST /app-api/community-user/addAdmin': ({ me, body }) => {
    if (!administers(me, body.projectId)) refuse('没有权限')
    const member = memberOf(body.personnelId) ?? refuse('该成员已退场')
    // The owner and present administrators keep their role; without this test, adding the owner
    // would demote them to 1.
    if (member.role === 2) member.role = 1
  },
  'POST /app-api/community/change': ({ me, body }) => {
    const owner = membershipIn(body.projectId, me)
    if (owner?.role !== 0) refuse('只有超级管理员可以转让')
    // The new owner is found by person id, whereas `addAdmin` takes a `personnelId`.
    const next = membersOf(body.projectId).find(({ personId }) => personId === textOf(body.userId))
    if (next?.role !== 1) refuse('只能转让给管理员')
    // Both refusals come before these two writes, so a refused transfer changes nothing. The roles
    // are swapped together, 1 to 0 and 0 to 1, which keeps the number of owners the same.
    next!.role = 0
    owner!.role = 1
  },
})
