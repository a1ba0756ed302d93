/*
 * Keeps invitations in memory by key and answers whoever scans one. What invite returns goes into
 * a code; invitationFor takes it back, checks the kind and the time left, and shapes the answer
 * for that kind. Sample invitations are stored on load under fixed keys, so their codes stay the
 * same after a restart.
 */
import { randomUUID } from 'node:crypto'
import { personOf, type Person } from './people.ts'
import { companyOf, departmentsOf, type Department, type ProjectCompany } from './projectCompanies.ts'
import { firms, projectOf } from './projects.ts'

/** What a scanned code invites to; each kind is looked up by a call of its own. */
export interface Invitation {
  kind: 'company' | 'project' | 'quickMark'
  projectId: string
  inviterId: string
  company?: ProjectCompany
  department?: Department
  /** When it lapses; without it, it always holds. */
  until?: number
}

const minute = 60_000
export const day = 24 * 60 * minute

const invitations = new Map<string, Invitation>()

/** Gives out the key of a new invitation. */
export function invite(invitation: Invitation, key: string = randomUUID()): string {
  // The prefix becomes part of the stored key, so a lookup needs the returned key and not the one
  // passed in: "sample" is found only as "ProjectQuickMark:sample".
  const own = invitation.kind === 'quickMark' ? `ProjectQuickMark:${key}` : key
  invitations.set(own, invitation)
  return own
}

/** What the server tells somebody who scanned a code; nothing for a key of another kind. */
export function invitationFor(me: Person, kind: Invitation['kind'], key: string) {
  const found = invitations.get(key)
  if (found?.kind !== kind) return undefined
  // Without an end, one is set 30 days ahead anew at each scan, so such an invitation always has
  // 43200 minutes left.
  const { projectId, inviterId, company, until = Date.now() + 30 * day } = found
  // Rounded up, so the last 20 seconds still count as 1 minute, and 0 or less means that the time
  // is over.
  const expire = Math.ceil((until - Date.now()) / minute)
  if (expire <= 0) return undefined
  const project = projectOf(projectId)
  const place = { projectId, projectName: project?.name, commentId: project?.commentId }
  if (kind === 'quickMark') {
    return {
      ...place,
      expire,
      userName: personOf(inviterId)?.name,
      userId: inviterId,
      toUserName: me.name,
      toUserPhone: me.mobile,
      toUserId: me.id,
      projectCompanyId: company?.id,
      projectCompanyType: company?.companyType,
      projectCompanyName: company?.companyName,
    }
  }
  const user = { userName: me.name, mobile: me.mobile, appUserId: me.id, inviterId }
  if (kind === 'project') return { ...place, ...user }
  // An invitation that names no department leads to the first one of its company.
  const department = found.department ?? departmentsOf(company?.id)[0]
  return {
    ...place,
    ...user,
    companyId: company?.id,
    companyType: company?.companyType,
    companyName: company?.companyName,
    deptId: department?.id,
    deptName: department?.departmentName,
  }
}

const standing = { projectId: '2001', inviterId: '1001' }
const toProject = invite({ ...standing, kind: 'project' }, 'sample-project')
const carpenters = companyOf(firms.carpenters.id)
const toFirm = invite({ ...standing, kind: 'company', company: carpenters }, 'sample-company')
/**
 * The const assertion keeps the kind a literal; as a plain string it wouldn't fit an invitation.
 */
const toFitters = { ...standing, kind: 'quickMark', company: companyOf(firms.fitters.id) } as const
const quickMark = invite(toFitters, 'sample')
/**
 * A function, so that the three minutes start when the codes are asked for. The key is fixed, so
 * each call replaces the entry and a code shown earlier holds longer too.
 */
const shortMark = () => invite({ ...toFitters, until: Date.now() + 3 * minute }, 'sample-short')

/** Codes to scan from another screen. All but one always hold. */
export const sampleCodes = (origin: string) => [
  { name: '项目邀请', about: '加入云栖湾三期，企业自己选', text: `${origin}/#/app?key=${toProject}` },
  { name: '企业邀请', about: '加入梧桐木作的木工班', text: `${origin}/#/app?objKey=${toFirm}` },
  { name: '快速进场码', about: '加入云雀机电', text: JSON.stringify({ expie: 30, key: quickMark }) },
  {
    name: '快到期的进场码',
    about: '加入云雀机电，打开本页三分钟后失效',
    text: JSON.stringify({ expie: 30, key: shortMark() }),
  },
  {
    name: '项目绑定码',
    about: '在“我的项目”里绑定北站综合楼',
    text: JSON.stringify({ projectId: '2003', isBind: '0' }),
  },
]
