import { creditCodeOf } from './companies.ts'
import { firms, projects } from './projects.ts'

/** A company in a project. One that builds elsewhere too has another record there, with people and teams of its own. */
export interface ProjectCompany {
  id: string
  projectId: string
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
  projectId: projects[0]?.id ?? '',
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
  projectCompanies.filter((one) => one.projectId === String(projectId))

interface Team {
  company: ProjectCompany
  department: Department
}

/** The same team in a project: a new one, if the company or the team is new there. */
export function teamIn(projectId: string, { company, department }: Team): Team {
  if (company.projectId === projectId) return { company, department }
  let own = companiesIn(projectId).find(({ companyName }) => companyName === company.companyName)
  if (!own) projectCompanies.push((own = { ...company, id: nextUnitId(), projectId, adminId: '' }))
  return { company: own, department: departmentNamed(own.id, department.departmentName) }
}
