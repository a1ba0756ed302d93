import type { menu, UserMenu } from '@/utils/api/menuPermissions'
import type { reqQadministrationList } from '@/utils/api/administrators'
import { answers, refuse, textOf, type ReplyTo } from '../answers.ts'
import { administratorRow, menusFor, menusOf, permit } from '../site/permissions.ts'
import { administers, memberOf, membersOf } from '../site/memberships.ts'

const found = (projectUserId: unknown) => memberOf(projectUserId) ?? refuse('成员不存在')

export default answers({
  'POST /app-api/community-user/adminUserList': ({ me, body }): ReplyTo<typeof reqQadministrationList> =>
    membersOf(body.projectId)
      .filter(({ role }) => role < 2)
      .map((member) => administratorRow(member, me)),
  'POST /app-api/community-user/deleteAdmin': ({ me, body }) => {
    const member = found(body.projectUserId)
    if (!administers(me, member.projectId)) refuse('没有权限')
    if (member.role === 0) refuse('不能取消项目负责人')
    member.role = 2
  },

  'POST /project-api/project-user/list-menu': ({ body }): ReplyTo<typeof menu> =>
    menusOf(textOf(body.managementType)),
  'POST /project-api/project-user/query-user-menu': ({ body }): ReplyTo<typeof UserMenu> =>
    menusFor(found(body.projectUserId), textOf(body.managementType)),
  'POST /project-api/project-user/save-user-menu': ({ body }) => {
    const perms = Array.isArray(body.perms) ? body.perms.map(textOf) : refuse('没有收到权限')
    permit(found(body.userId), textOf(body.managementType), perms)
  },
})
