import { answers, refuse, textOf } from '../answers.ts'
import { menuOf, moduleOf } from '../site/menu.ts'
import type { Person } from '../site/people.ts'
import { membershipsOf } from '../site/projects.ts'

const memberOf = (me: Person, projectId: unknown) =>
  membershipsOf(me).find((member) => member.projectId === textOf(projectId)) ?? refuse('您不是该项目的成员')

/** The shortcuts of each member, by module. */
const shortcuts = new Map<string, string[]>()
const usual = ['101', '201', '106', '401', '403', '301', '111']

const commonly = '/api/app/project-workbench/commonly-used-function'

export default answers({
  'POST /app-api/user-auth/query-user-menu': ({ me, body }) => menuOf(memberOf(me, body.projectId)),

  [`POST ${commonly}/list`]: ({ me, body }) =>
    (shortcuts.get(memberOf(me, body.projectId).projectUserId) ?? usual).map(moduleOf).filter(Boolean),
  [`POST ${commonly}/update`]: ({ me, body }) => {
    const ids = Array.isArray(body.menuList) ? body.menuList.map(textOf) : []
    if (!ids.length || !ids.every(moduleOf)) refuse('请选择有效的功能')
    shortcuts.set(memberOf(me, body.projectId).projectUserId, ids)
  },

  'POST /api/plan/task/status/accounting': ({ me }) => ({
    allCount: 30,
    completeCount: 12,
    overdueCount: me.id === '1001' ? 2 : 0,
    pendingCount: 5,
    progressCount: 11,
  }),
  'POST /erp-api/setting/examine/statistics': () => [
    { key: '待我审批', strValue: '3' },
    { key: '我发起的', strValue: '12' },
    { key: '抄送我的', strValue: '0' },
  ],
  'POST /oa-api/examines/queryList/0': () => ({
    list: [
      { examineId: '1', examineName: '普通审批' },
      { examineId: '2', examineName: '请假', examineIcon: 'wk wk-leave,#0e8043' },
      { examineId: '3', examineName: '出差', examineIcon: 'wk wk-trip,#1c6fdc' },
      { examineId: '4', examineName: '加班', examineIcon: 'wk wk-overtime,#5b4ac9' },
      { examineId: '5', examineName: '报销', examineIcon: 'wk wk-expense,#b45309' },
      { examineId: '6', examineName: '领料', examineIcon: 'wk wk-material,#1c6fdc' },
      { examineId: '7', examineName: '用印', examineIcon: 'wk wk-seal,#d92d32' },
    ],
  }),
})
