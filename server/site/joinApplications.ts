import { settingsOf } from './communitySettings.ts'
import { join, membersOf, type Membership, type Place } from './memberships.ts'
import { companyOf, departmentsOf } from './projectCompanies.ts'
import { firms } from './projects.ts'
import { ago } from './time.ts'

/** Somebody who asks for a place in a project: waiting ("0"), accepted ("1") or rejected ("2"). */
export interface JoinApplication {
  id: string
  place: Place
  /** Who invited them, by their person's id. */
  inviterId: string
  checkStatus: '0' | '1' | '2'
  at: number
}

/** The newest first. */
export const joinApplications: JoinApplication[] = []

/** Nobody waits for longer than that. */
export const isLate = ({ checkStatus, at }: JoinApplication) => checkStatus === '0' && at < ago({ days: 7 })

function isReviewed({ projectId, company, department }: Place): boolean {
  const { needApply, adminCheck, subcontractingCheck } = settingsOf(projectId)
  const ofUnit = subcontractingCheck === 1 && [company, department].some((unit) => unit.needApply === 1)
  return needApply === 1 || adminCheck === 1 || ofUnit
}

/** Lets somebody in, or has them wait where joining is reviewed. */
export function askToJoin(place: Place, inviterId = ''): Membership | undefined {
  if (!isReviewed(place)) return join(place)
  const id = String(60_001 + joinApplications.length)
  joinApplications.unshift({ id, place, inviterId, checkStatus: '0', at: Date.now() })
  return undefined
}

/** Those that somebody has to decide about. */
export const waitingFor = (projectId: unknown) =>
  joinApplications.filter(
    (one) => one.checkStatus === '0' && !isLate(one) && one.place.projectId === String(projectId),
  )
export const waitsFor = (projectId: unknown, personId: string) =>
  waitingFor(projectId).some(({ place }) => place.personId === personId)

/** Accepts or rejects somebody who waits. */
export function decide(application: JoinApplication, checkStatus: '1' | '2') {
  const { place } = application
  application.checkStatus = checkStatus
  const belongs = membersOf(place.projectId).some(({ personId }) => personId === place.personId)
  if (checkStatus === '1' && !belongs) join(place)
}

const ask = (personId: string, days: number, firm: keyof typeof firms, postName: string) => {
  const company = companyOf(firms[firm].id)
  const [department] = departmentsOf(company?.id)
  if (!company || !department) return
  const id = String(60_001 + joinApplications.length)
  const place = { projectId: '2001', personId, company, department, postName }
  joinApplications.unshift({ id, place, inviterId: '1011', checkStatus: '0', at: ago({ days, hours: 2 }) })
}
ask('1040', 12, 'fitters', '电工')
ask('1039', 9, 'carpenters', '瓦工')
ask('1038', 2, 'supervisors', '监理员')
ask('1037', 1, 'contractor', '施工员')
ask('1034', 0, 'carpenters', '木工')
const [, , , , rejected] = joinApplications
if (rejected) rejected.checkStatus = '2'
