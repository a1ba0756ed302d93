import { answers, numberOf, textOf } from '../answers.ts'
import { joinChecks } from '../site/joinApplications.ts'
import { companiesIn, companyOf, departmentOf, departmentsOf } from '../site/projectCompanies.ts'
import { currentMembership } from '../site/memberships.ts'

const check = '/api/v3/project/projectCheckSetting'

export default answers({
  [`POST ${check}/checkSettingInfo`]: () => joinChecks,
  [`POST ${check}/update`]: ({ body }) => {
    joinChecks.adminCheck = numberOf(body.adminCheck)
    joinChecks.subcontractingCheck = numberOf(body.subcontractingCheck)
  },
  [`POST ${check}/subcontractingCheckInfo`]: ({ me }) =>
    companiesIn(currentMembership(me)?.projectId).map(({ id, companyName, needApply }) => ({
      companyCheck: { id, type: 'company', name: companyName, needApply },
      deptCheckList: departmentsOf(id).map((one) => ({
        id: one.id,
        type: 'dept',
        name: one.departmentName,
        needApply: one.needApply,
      })),
    })),
  [`POST ${check}/updateSubcontractingCheck`]: ({ body }) => {
    const unit = textOf(body.type) === 'dept' ? departmentOf(body.id) : companyOf(body.id)
    if (unit) unit.needApply = numberOf(body.needApply)
  },
})
