/*
 * Creates invitations and returns their keys, through one route for each kind. The routes share
 * `newKey`, which checks that the caller belongs to the project and records the caller as inviter;
 * they differ in the kind and in how much they tell besides the key.
 */
import type { createQrcode, CompanyCreateQrcode } from '@/utils/api/joinCodes'
import { answers, numberOf, refuse, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { day, invite, type Invitation } from '../site/invitations.ts'
import { membershipIn } from '../site/memberships.ts'
import { companyOf, departmentOf } from '../site/projectCompanies.ts'
import { projectOf } from '../site/projects.ts'
import { timeText } from '../site/time.ts'

/** Whoever belongs to the project may invite to it. */
function newKey({ me, body }: Ask, kind: Invitation['kind']) {
  const projectId = textOf(body.projectId)
  if (!membershipIn(projectId, me)) refuse('您不是该项目的成员')
  // Either look-up may find nothing; the invitation is then made without that company or
  // department.
  const company = companyOf(body.projectCompanyId)
  const department = departmentOf(body.projectDeptId)
  // `expire` counts days and falls back to 30: a 7 ends the invitation 7 * `day` milliseconds from
  // now.
  const until = Date.now() + numberOf(body.expire, 30) * day
  return invite({ kind, projectId, inviterId: me.id, company, department, until })
}

/** The codes that people show others; invitations.ts answers whoever scans them. */
export default answers({
  'POST /app-api/project-company/createQuickMark': (ask) => ({
    expie: numberOf(ask.body.expire, 30),
    key: newKey(ask, 'quickMark'),
    createTime: timeText(),
    projectName: projectOf(ask.body.projectId)?.name,
    projectCompanyName: companyOf(ask.body.projectCompanyId)?.companyName,
  }),
  'POST /api/qrcode/createQrcode': (ask): ReplyTo<typeof createQrcode> => ({
    key: newKey(ask, 'project'),
  }),
  'POST /api/qrcode/company/createQrcode': (ask): ReplyTo<typeof CompanyCreateQrcode> => ({
    key: newKey(ask, 'company'),
  }),
})
