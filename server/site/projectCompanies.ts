import { creditCodeOf } from './companies.ts'
import { firms } from './projects.ts'

/** A company that takes part in projects. */
export interface ProjectCompany {
  id: string
  projectIds: string[]
  companyName: string
  companyType: string
  organizationCode: string
  /** 1: whoever joins it waits for a review, if the project has companies review. */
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

export const projectCompanies: ProjectCompany[] = Object.values(firms).map(({ id, name, type }, at) => ({
  id,
  projectIds: [],
  companyName: name,
  companyType: type,
  organizationCode: creditCodeOf(501 + at),
  needApply: at % 2,
  adminId: '',
  remark: '',
}))

let lastId = 5100
export const nextUnitId = () => String(++lastId)

export const departments: Department[] = []

export const companyOf = (id: unknown) => projectCompanies.find((one) => one.id === String(id))
export const departmentOf = (id: unknown) => departments.find((one) => one.id === String(id))
export const departmentsOf = (companyId: unknown) =>
  departments.filter((one) => one.companyId === String(companyId))

/** The department of this name; a new one, if the company has none. */
export function departmentNamed(companyId: string, departmentName: string): Department {
  const known = departmentsOf(companyId).find((one) => one.departmentName === departmentName)
  if (known) return known
  const department = { id: nextUnitId(), companyId, departmentName, needApply: 0, adminId: '' }
  departments.push(department)
  return department
}

export const companiesIn = (projectId: unknown) =>
  projectCompanies.filter(({ projectIds }) => projectIds.includes(String(projectId)))
