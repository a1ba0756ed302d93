import type { createQrcode, CompanyCreateQrcode } from '@/utils/api/joinCodes'
import { answers, numberOf, refuse, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { invite, type Invitation } from '../site/invitations.ts'
import { membersOf, firms, projectOf } from '../site/projects.ts'
import { timeText } from '../site/time.ts'

/** Whoever belongs to the project may invite to it. */
function newKey({ me, body }: Ask, kind: Invitation['kind']) {
  const projectId = textOf(body.projectId)
  if (!membersOf(projectId).some(({ personId }) => personId === me.id)) refuse('您不是该项目的成员')
  const companyId = textOf(body.projectCompanyId)
  const firm = (Object.keys(firms) as (keyof typeof firms)[]).find((key) => firms[key].id === companyId)
  return { key: invite({ kind, projectId, inviterId: me.id, firm }), firm }
}

/** The codes that people show others; invitations.ts answers whoever scans them. */
export default answers({
  'POST /app-api/project-company/createQuickMark': (ask) => {
    const { key, firm } = newKey(ask, 'quickMark')
    return {
      expie: numberOf(ask.body.expire, 30),
      key,
      createTime: timeText(),
      projectName: projectOf(ask.body.projectId)?.name,
      projectCompanyName: firm && firms[firm].name,
    }
  },
  'POST /api/qrcode/createQrcode': (ask): ReplyTo<typeof createQrcode> => ({
    key: newKey(ask, 'project').key,
  }),
  'POST /api/qrcode/company/createQrcode': (ask): ReplyTo<typeof CompanyCreateQrcode> => ({
    key: newKey(ask, 'company').key,
  }),
})
