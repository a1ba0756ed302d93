import { post, read } from '../request'
import type { ListPage } from './paging'

/** Whoever answers for a company or a department. */
export interface Administrator {
  personnelId: string
  adminId?: string
  adminName: string
  headPicUrlView?: string
}

/** A company that takes part in a project. */
export interface ProjectCompanyRecord {
  id: string
  companyName: string
  companyType: string
  personnelCount: number
  /** The unified social credit code. */
  organizationCode: string
  /** Whoever joins the company waits for a decision: 1, or 0. */
  needApply: number
  admin?: Administrator
  chargePerson?: string
  chargePersonTel?: string
  companyAddress?: string
  remark?: string
}

export interface CompanyDepartment {
  id: string
  departmentName: string
  personnelCount: number
  departmentNo?: string
  needApply: number
  supervisorId?: string
  supervisorName?: string
  admin?: Administrator
}

export interface DepartmentMember {
  id: string
  personnelName: string
  headPicUrl: string
  postName?: string
  phoneNo?: string
  workTypeId?: string
  roleId?: string
}

export interface NewProjectCompany {
  projectId: string
  companyName: string
  companyType: string
  organizationCode: string
  needApply: '0' | '1'
}

/** The changed fields of a company, or only its new administrator. */
export type ProjectCompanyChange =
  | (Omit<Partial<ProjectCompanyRecord>, 'admin'> & {
      id: string
      projectId: string
      adminPersonnelId?: string
    })
  | { companyId: string; personnelId: string }

export interface DepartmentForm {
  departmentName: string
  needApply: '0' | '1' | 0 | 1
  adminPersonnelId?: string
  departmentNo?: string
  supervisorId?: string
  supervisorName?: string
  chargePerson?: string
}

interface Unit {
  id: string
  projectId: string
}

interface PageOf {
  page: number
  limit: number
}

const company = '/ad-api/api/v3/project/project-company'
const department = '/ad-api/api/v3/project/project-company-dept'

export const ProjectCompany = (ask: PageOf & { companyName: string; projectId: string }) =>
  read.post<ListPage<ProjectCompanyRecord>>('/app-api/project-company/page', ask)

export const ProjectCompanyDetail = (ask: Unit) => read.post<ProjectCompanyRecord>(`${company}/detail`, ask)

export const XProjectCompanySave = (form: NewProjectCompany) => post(`${company}/save`, form)

/** Changes any field of a company that takes part in a project. */
export const updateAdmin = (change: ProjectCompanyChange) => post(`${company}/update`, change)

/** Registered companies whose name begins like this. */
export const selectName = (ask: { name: string }) =>
  read.post<{ organizationCode: string; companyName: string }[]>(`${company}/selectName`, ask)

export const personnelList = (ask: PageOf & { companyId: string }) =>
  read.post<ListPage<DepartmentMember>>(`${company}/personnelList`, ask)

export const companyDeptPage = (ask: { companyId: string; projectId: string; departmentName: string }) =>
  read.post<ListPage<CompanyDepartment>>('/app-api/project-companyDept/page', ask)

export const companyDeptsave = (form: { companyId: string; departmentName: string; projectId: string }) =>
  post('/app-api/project-companyDept/save', form)

/** The departments of a company, with whoever answers for the company. */
export const XcompanyDeptlist = (ask: { companyId: string; projectId: string }) =>
  read.post<{ admin?: Omit<Administrator, 'personnelId'>; list: CompanyDepartment[] }>(
    `${department}/list`,
    ask,
  )

export const XcompanyDeptdetail = (ask: Unit) => read.post<CompanyDepartment>(`${department}/detail`, ask)

export const XcompanyDeptsave = (form: DepartmentForm & { companyId: string; projectId?: string }) =>
  post(`${department}/save`, form)

export const updatedept = (form: DepartmentForm & Unit) => post(`${department}/update`, form)

export const DeptPersonnelList = (ask: PageOf & { companyDeptId: string }) =>
  read.post<ListPage<DepartmentMember>>(`${department}/personnelList`, ask)

/** The same call under the name that the administrator picker knows. */
export const DeptpersonnelList = DeptPersonnelList
