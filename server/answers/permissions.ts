import type { menu, UserMenu } from '@/utils/api/menuPermissions'
import type { reqQadministrationList } from '@/utils/api/administrators'
import { answers, refuse, textOf, type ReplyTo } from '../answers.ts'
import { administratorRow, administrators, leads, menusFor, menusOf, permit } from '../site/permissions.ts'
import { firms, membersOf, memberships } from '../site/projects.ts'

const memberOf = (projectUserId: unknown) =>
  memberships.find((member) => member.projectUserId === textOf(projectUserId)) ?? refuse('成员不存在')

export default answers({
  'POST /app-api/community-user/adminUserList': ({ me, body }): ReplyTo<typeof reqQadministrationList> =>
    membersOf(body.projectId)
      .filter(({ projectUserId }) => administrators.has(projectUserId))
      .map((member) => administratorRow(member, me, firms[member.firm].name)),
  'POST /app-api/community-user/deleteAdmin': ({ body }) => {
    const member = memberOf(body.projectUserId)
    if (leads(member)) refuse('不能取消项目负责人')
    administrators.delete(member.projectUserId)
  },

  'POST /project-api/project-user/list-menu': ({ body }): ReplyTo<typeof menu> =>
    menusOf(textOf(body.managementType)),
  'POST /project-api/project-user/query-user-menu': ({ body }): ReplyTo<typeof UserMenu> =>
    menusFor(memberOf(body.projectUserId), textOf(body.managementType)),
  'POST /project-api/project-user/save-user-menu': ({ body }) => {
    const perms = Array.isArray(body.perms) ? body.perms.map(textOf) : refuse('没有收到权限')
    permit(memberOf(body.userId), textOf(body.managementType), perms)
  },
})
