import { join, membersOf, type Membership, type Place } from './memberships.ts'
import { companyOf, departmentsOf } from './projectCompanies.ts'
import { firms } from './projects.ts'

/** Somebody who asks for a place in a project: waiting ("0"), accepted ("1") or rejected ("2"). */
export interface JoinApplication {
  id: string
  place: Place
  /** Who invited them, by their person's id. */
  inviterId: string
  checkStatus: '0' | '1' | '2'
  at: number
}

/** Who reviews people who join, at the level of the project and at those of its companies; 1 means on. */
export const joinChecks = { adminCheck: 0, subcontractingCheck: 1 }

/** The newest first. */
export const joinApplications: JoinApplication[] = []

const isReviewed = ({ company, department }: Place) =>
  joinChecks.adminCheck === 1 ||
  (joinChecks.subcontractingCheck === 1 && (company.needApply === 1 || department.needApply === 1))

/** Lets somebody in, or has them wait where joining is reviewed. */
export function askToJoin(place: Place, inviterId = ''): Membership | undefined {
  if (!isReviewed(place)) return join(place)
  const id = String(60_001 + joinApplications.length)
  joinApplications.unshift({ id, place, inviterId, checkStatus: '0', at: Date.now() })
  return undefined
}

export const waitsFor = (projectId: unknown, personId: string) =>
  joinApplications.some(
    ({ place, checkStatus }) =>
      checkStatus === '0' && place.projectId === String(projectId) && place.personId === personId,
  )

/** Accepts or rejects somebody who waits. */
export function decide(application: JoinApplication, checkStatus: '1' | '2') {
  const { place } = application
  application.checkStatus = checkStatus
  const belongs = membersOf(place.projectId).some(({ personId }) => personId === place.personId)
  if (checkStatus === '1' && !belongs) join(place)
}

const carpenters = companyOf(firms.carpenters.id)
const [team] = departmentsOf(carpenters?.id)
if (carpenters && team) {
  const place = { projectId: '2001', personId: '1034', company: carpenters, department: team }
  askToJoin({ ...place, postName: '木工' }, '1011')
}
