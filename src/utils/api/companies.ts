import { path, post, read } from '../request'
import type { PageRequest, RecordPage } from './paging'

export interface CompanyForm {
  name: string
  /** The unified social credit code. */
  businessLicense: string
  /** The photo of the licence. */
  businessLicensePic: string
  province: string
  city: string
  county: string
  address: string
}

export interface Company extends CompanyForm {
  id: string
  createTime: string
}

/** Registers a company of the user's. */
export const save = (company: CompanyForm) => post('/app-api/company/save', company)

export const EnterpriseList = (ask: PageRequest) =>
  read.post<RecordPage<Company>>('/app-api/company/page', ask)

export const EnterpriseInfo = (id: string) => read.post<Company>(path`/app-api/company/info/${id}`, id)

/** What the code of a company holds, for whoever adds the company to a project. */
export const reqQrcodeInfo = (id: string) => read.post<unknown>(path`/app-api/company/q-mar/${id}`)
