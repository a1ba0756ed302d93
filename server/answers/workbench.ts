import type { reqCommonlyList, reqUserPermission } from '@/utils/api/workbench'
import { answers, refuse, textOf, type ReplyTo } from '../answers.ts'
import { menuOf, moduleOf } from '../site/menu.ts'
import type { Person } from '../site/people.ts'
import { membershipIn } from '../site/memberships.ts'

const memberOf = (me: Person, projectId: unknown) =>
  membershipIn(projectId, me) ?? refuse('您不是该项目的成员')

/** The shortcuts of each member, by module. */
const shortcuts = new Map<string, string[]>()
const usual = ['塔吊监控', '视频监控', '扬尘噪音', '质量巡检', '随手拍', '实名制考勤', '项目待办']

const commonly = '/api/app/project-workbench/commonly-used-function'

export default answers({
  'POST /app-api/user-auth/query-user-menu': ({ me, body }): ReplyTo<typeof reqUserPermission> =>
    menuOf(memberOf(me, body.projectId)),

  [`POST ${commonly}/list`]: ({ me, body }): ReplyTo<typeof reqCommonlyList> =>
    (shortcuts.get(memberOf(me, body.projectId).projectUserId) ?? usual).flatMap((id) => moduleOf(id) ?? []),
  [`POST ${commonly}/update`]: ({ me, body }) => {
    const ids = Array.isArray(body.menuList) ? body.menuList.map(textOf) : []
    if (!ids.length || !ids.every(moduleOf)) refuse('请选择有效的功能')
    shortcuts.set(memberOf(me, body.projectId).projectUserId, ids)
  },
})
