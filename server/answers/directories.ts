import type { getDepartmentSelector } from '@/utils/api/directories'
import { answers, refuse, type ReplyTo } from '../answers.ts'
import { currentMembership } from '../site/memberships.ts'
import { companiesIn, departmentsOf } from '../site/projectCompanies.ts'

/* Whom forms choose from. The ids are those that the plan server gives in a person's record. */
export default answers({
  'GET /erp-api/permission/Organize/Department/Selector/0': ({
    me,
  }): ReplyTo<typeof getDepartmentSelector> => ({
    list: companiesIn((currentMembership(me) ?? refuse('您还没有加入项目')).projectId).map(
      ({ id, companyName }) => ({
        id,
        fullName: companyName,
        type: 'company',
        children: departmentsOf(id).map((one) => ({
          id: one.id,
          fullName: one.departmentName,
          type: 'department',
        })),
      }),
    ),
  }),
})
