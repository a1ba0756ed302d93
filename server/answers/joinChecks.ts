/*
 * Reads and changes who has to be checked before joining: two switches for the project as a whole,
 * and `needApply` for each company and department. The caller's current membership picks the
 * project whose settings are shown or changed. Both updates call `checkRight` before they write;
 * the two reads ask for no such right.
 */
import { answers, numberOf, refuse, textOf } from '../answers.ts'
import { settingsOf } from '../site/communitySettings.ts'
import { companiesIn, companyOf, departmentOf, departmentsOf } from '../site/projectCompanies.ts'
import { administers, currentMembership } from '../site/memberships.ts'
import type { Person } from '../site/people.ts'

const check = '/api/v3/project/projectCheckSetting'

/** These calls name no project: they mean the current one. */
const settingsFor = (me: Person) => settingsOf(currentMembership(me)?.projectId)
const checkRight = (me: Person) => administers(me, currentMembership(me)?.projectId) || refuse('没有权限')

export default answers({
  [`POST ${check}/checkSettingInfo`]: ({ me }) => {
    const { adminCheck, subcontractingCheck } = settingsFor(me)
    return { adminCheck, subcontractingCheck }
  },
  [`POST ${check}/update`]: ({ me, body }) => {
    checkRight(me)
    // Both switches are written on each update, so the body has to carry both. Number turns '1'
    // into 1.
    const [adminCheck, subcontractingCheck] = [body.adminCheck, body.subcontractingCheck].map(Number)
    // This writes into the object that settingsOf hands out and does not replace it.
    Object.assign(settingsFor(me), { adminCheck, subcontractingCheck })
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
  [`POST ${check}/updateSubcontractingCheck`]: ({ me, body }) => {
    checkRight(me)
    // Whatever is not 'dept' is looked up as a company. An id that finds nothing changes nothing,
    // and the call still succeeds.
    const unit = textOf(body.type) === 'dept' ? departmentOf(body.id) : companyOf(body.id)
    if (unit) unit.needApply = numberOf(body.needApply)
  },
})
