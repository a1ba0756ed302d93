import { answers, numberOf, textOf } from '../answers.ts'
import { companiesIn, companyOf, departmentOf, departments } from '../site/projectCompanies.ts'
import { currentMembership } from '../site/projects.ts'

/** Who reviews people who join a project, at its level and at those of its companies; 1 means on. */
const settings = { adminCheck: 1, subcontractingCheck: 1 }

const check = '/api/v3/project/projectCheckSetting'

export default answers({
  [`POST ${check}/checkSettingInfo`]: () => settings,
  [`POST ${check}/update`]: ({ body }) => {
    settings.adminCheck = numberOf(body.adminCheck)
    settings.subcontractingCheck = numberOf(body.subcontractingCheck)
  },
  [`POST ${check}/subcontractingCheckInfo`]: ({ me }) =>
    companiesIn(currentMembership(me)?.projectId).map(({ id, companyName, needApply }) => ({
      companyCheck: { id, type: 'company', name: companyName, needApply },
      deptCheckList: departments
        .filter(({ companyId }) => companyId === id)
        .map((one) => ({ id: one.id, type: 'dept', name: one.departmentName, needApply: one.needApply })),
    })),
  [`POST ${check}/updateSubcontractingCheck`]: ({ body }) => {
    const unit = textOf(body.type) === 'dept' ? departmentOf(body.id) : companyOf(body.id)
    if (unit) unit.needApply = numberOf(body.needApply)
  },
})
