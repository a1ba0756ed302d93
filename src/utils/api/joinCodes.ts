import { path, read } from '../request'

/** What a scanned code invites to. Each of the three kinds fills in its own part. */
export interface JoinInvitation {
  projectId: string
  projectName: string
  commentId: string
  /** Minutes until the invitation lapses. */
  expire?: number
  userName?: string
  userId?: string
  toUserName?: string
  toUserPhone?: string
  toUserId?: string
  mobile?: string
  appUserId?: string
  inviterId?: string
  projectCompanyId?: string
  projectCompanyType?: string
  projectCompanyName?: string
  companyId?: string
  companyType?: string
  companyName?: string
  deptId?: string
  deptName?: string
}

/** Invites to a company of a project; the code holds the reply as JSON. */
export const createQuickMark = (ask: {
  projectCompanyId: string
  commentId: string
  projectId: string
  projectCompanyType?: string
  /** Days. */
  expire: number
}) =>
  read.post<{
    expie?: unknown
    key: string
    createTime?: string | number
    projectName?: string
    projectCompanyName?: string
  }>('/app-api/project-company/createQuickMark', ask)

/** Invites to a project. */
export const createQrcode = (ask: { projectId: string; expire: number; inviterId: string }) =>
  read.post<{ key: string }>('/api/qrcode/createQrcode', ask)

/** Invites to a department of a company. */
export const CompanyCreateQrcode = (ask: {
  projectId: string
  projectCompanyId: string
  projectDeptId: string
  inviterId: string
  expire: number
}) => read.post<{ key: string }>('/api/qrcode/company/createQrcode', ask)

export const quickMarkInfo = (key: string) =>
  read.get<JoinInvitation>(path`/app-api/project-company/quickMarkInfo/${key}`)

export const qrcodeCompany = (objKey: string) =>
  read.get<JoinInvitation>(path`/app-api/project-company/qrcodeCompany/${objKey}`)

export const qrcodeInfo = (key: string) =>
  read.get<JoinInvitation>(path`/app-api/project-company/qrcodeInfo/${key}`)
