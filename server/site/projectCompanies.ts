import { creditCodeOf } from './companies.ts'
import { personOf } from './people.ts'
import { firms, memberships, membersOf, type Membership } from './projects.ts'

/** A company that takes part in projects. */
export interface ProjectCompany {
  id: string
  projectIds: string[]
  companyName: string
  companyType: string
  organizationCode: string
  needApply: number
  /** The member who answers for it, by `projectUserId`. */
  adminId: string
  remark: string
}

/** A department or a team of a company. */
export interface Department {
  id: string
  companyId: string
  departmentName: string
  needApply: number
  adminId: string
}

const heads = /经理|班组长|总监/
const headAmong = (members: readonly Membership[]) =>
  members.find(({ postName }) => heads.test(postName))?.projectUserId ?? ''

export const projectCompanies: ProjectCompany[] = Object.values(firms).map((firm, at) => {
  const members = memberships.filter((one) => firms[one.firm] === firm)
  return {
    id: firm.id,
    projectIds: [...new Set(members.map(({ projectId }) => projectId))],
    companyName: firm.name,
    companyType: firm.type,
    organizationCode: creditCodeOf(501 + at),
    needApply: at % 2,
    adminId: headAmong(members),
    remark: '',
  }
})

let lastId = 5100
export const nextUnitId = () => String(++lastId)

export const departments: Department[] = projectCompanies.flatMap(({ id: companyId }) => {
  const members = memberships.filter(({ firm }) => firms[firm].id === companyId)
  return [...new Set(members.map(({ team }) => team))].map((departmentName) => ({
    id: nextUnitId(),
    companyId,
    departmentName,
    needApply: 0,
    adminId: headAmong(members.filter(({ team }) => team === departmentName)),
  }))
})

export const companyOf = (id: unknown) => projectCompanies.find((one) => one.id === String(id))
export const departmentOf = (id: unknown) => departments.find((one) => one.id === String(id))

export const companiesIn = (projectId: unknown) =>
  projectCompanies.filter(({ projectIds }) => projectIds.includes(String(projectId)))

export const inCompany = (companyId: string, members: readonly Membership[]) =>
  members.filter(({ firm }) => firms[firm].id === companyId)

export const inDepartment = ({ companyId, departmentName }: Department, members: readonly Membership[]) =>
  inCompany(companyId, members).filter(({ team }) => team === departmentName)

export const memberOf = (projectUserId: unknown) =>
  memberships.find((one) => one.projectUserId === String(projectUserId))

/** Whoever answers for a company or a department, as the forms show them. */
export function administrator(projectUserId: string) {
  const member = memberOf(projectUserId)
  const person = personOf(member?.personId)
  return (
    person && {
      personnelId: projectUserId,
      adminId: person.id,
      adminName: person.name,
      headPicUrlView: person.avater,
    }
  )
}

export const headCount = (companyId: string, projectId: unknown) =>
  inCompany(companyId, membersOf(projectId)).length
