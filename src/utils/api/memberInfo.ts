import { post, read } from '../request'

/** What a member of a project tells about themselves, or an administrator about them. */
export interface PerfectInformation {
  name: string
  mobile: string
  /** One of `reqCompanyList`, with its kind. */
  projectCompanyId: string
  projectCompanyType: string
  /** One of `reqDeptList`. */
  deptId: string
  /** The name of the role or kind of work; the id of it is in `roleId` or in `workTypeId`, the other one is empty. */
  postName: string
  roleId: string
  workTypeId: string
  nation: string
  politicsType: string
  eduLevel: string
  maritalStatus: string
  /** Addresses of the agreement's photos, joined by commas. Without it, the stored ones stay. */
  workerProtocolUrl?: string
  type: 'worker' | 'community' | 'adminSave'
  /** With "worker" and "adminSave". */
  projectId?: string
  /** With "community" and "adminSave". */
  communityId?: string
  /** With "adminSave": whom it is about, and their picture. */
  personnelId?: string
  avater?: string
}

/** Somebody who hasn't told everything yet, as an administrator's list shows them. */
export interface IncompleteMember {
  id: string
  personnelName: string
  phoneNo: string
  headPicUrl: string
  companyId: string
  deptId: string
  postName: string
  nationName: string
  politicsType: string
  eduLevel: string
  maritalStatus: string
}

/** The `msg` of the two calls below while the user still has to complete their record. */
export const incompleteInfo = '当前圈子个人信息未完善'

const state = '/app-api/community-user/perfectInformationState'

/** What is known of the user as a member of a project, and by its `msg`, whether that is all. */
export const reqInfoState = <T = Partial<PerfectInformation>>(ask: { projectId: string }) =>
  read.post<T | null>(state, ask)

/** The same of a community. */
export const reqUserInfoState = (ask: { communityId: string }) =>
  read.post<Partial<PerfectInformation> | null>(state, ask)

export const reqUpdateUserInfo = (form: Partial<PerfectInformation>) =>
  post('/app-api/community-user/perfectInformationSave', form)

export const reqAdminUpdateInfo = (form: PerfectInformation) =>
  post('/app-api/community-user/adminPerfectInformationSave', form)

/** The members of whom something is missing. */
export const reqInfoList = (ask: { current: number; size: number; communityId: string; projectId: string }) =>
  read.post<{ informationVo: IncompleteMember[] | null; total: number }>(
    '/app-api/community-user/perfectInformationList',
    ask,
  )

export interface UnitOption {
  label: string
  value: string
}

/** The companies of the current project, each with its kind. */
export const reqCompanyList = () =>
  read.post<(UnitOption & { type: string })[]>('/project-api/project-personnel/select-all-company', {})

/** The departments and teams of a company. */
export const reqDeptList = (ask: { companyId: string }) =>
  read.post<UnitOption[]>('/project-api/project-personnel/select-all-dept', ask)
