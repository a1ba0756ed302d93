import { randomUUID } from 'node:crypto'
import { personOf, type Person } from './people.ts'
import { firms, projects } from './projects.ts'

/** What a scanned code invites to; each kind is looked up by a call of its own. */
export interface Invitation {
  kind: 'company' | 'project' | 'quickMark'
  projectId: string
  inviterId: string
  firm?: keyof typeof firms
}

const invitations = new Map<string, Invitation>()

/** Gives out the key of a new invitation. */
export function invite(invitation: Invitation, key: string = randomUUID()): string {
  const own = invitation.kind === 'quickMark' ? `ProjectQuickMark:${key}` : key
  invitations.set(own, invitation)
  return own
}

/** What the server tells somebody who scanned a code; nothing for a key of another kind. */
export function invitationFor(me: Person, kind: Invitation['kind'], key: string) {
  const found = invitations.get(key)
  if (found?.kind !== kind) return undefined
  const { projectId, inviterId } = found
  const project = projects.find(({ id }) => id === projectId)
  const firm = firms[found.firm ?? 'carpenters']
  const place = { projectId, projectName: project?.name, commentId: project?.commentId }
  if (kind === 'quickMark') {
    return {
      ...place,
      expire: 30,
      userName: personOf(inviterId)?.name,
      userId: inviterId,
      toUserName: me.name,
      toUserPhone: me.mobile,
      toUserId: me.id,
      projectCompanyId: firm.id,
      projectCompanyType: firm.type,
      projectCompanyName: firm.name,
    }
  }
  const user = { userName: me.name, mobile: me.mobile, appUserId: me.id, inviterId }
  if (kind === 'project') return { ...place, ...user }
  const { id: companyId, type: companyType, name: companyName } = firm
  return { ...place, ...user, companyId, companyType, companyName, deptId: '', deptName: '木工班' }
}

const standing = { projectId: '2001', inviterId: '1001' }
const toProject = invite({ ...standing, kind: 'project' }, 'sample-project')
const toFirm = invite({ ...standing, kind: 'company', firm: 'carpenters' }, 'sample-company')
const quickMark = invite({ ...standing, kind: 'quickMark', firm: 'fitters' }, 'sample')

/** Codes that always hold, to scan them from another screen. */
export const sampleCodes = (origin: string) => [
  { name: '项目邀请', about: '加入云栖湾三期，企业自己选', text: `${origin}/#/app?key=${toProject}` },
  { name: '企业邀请', about: '加入梧桐木作的木工班', text: `${origin}/#/app?objKey=${toFirm}` },
  { name: '快速进场码', about: '加入云雀机电', text: JSON.stringify({ expie: 30, key: quickMark }) },
  {
    name: '项目绑定码',
    about: '在“我的项目”里绑定北站综合楼',
    text: JSON.stringify({ projectId: '2003', isBind: '0' }),
  },
]
