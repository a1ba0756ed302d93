import { post, read } from '../request'
import type { PageRequest, Records } from './paging'

/** A company or a department whose newcomers wait for a decision, or don't. */
export interface CheckSwitch {
  id: string
  type: string
  name: string
  needApply: number
}

export interface SubcontractingCheck {
  companyCheck: CheckSwitch
  deptCheckList: CheckSwitch[]
}

const settings = '/ad-api/api/v3/project/projectCheckSetting'

/** At which levels somebody who joins the project is reviewed; 1 means on. */
export const checkSettingInfo = () =>
  read.post<{ adminCheck: number; subcontractingCheck: number }>(`${settings}/checkSettingInfo`)

export const projectCheckSettingUpdate = (form: { adminCheck: '0' | '1'; subcontractingCheck: '0' | '1' }) =>
  post(`${settings}/update`, form)

export const subcontractingCheckInfo = () =>
  read.post<SubcontractingCheck[]>(`${settings}/subcontractingCheckInfo`)

export const updateSubcontractingCheck = (form: Omit<CheckSwitch, 'name'>) =>
  post(`${settings}/updateSubcontractingCheck`, form)

/** Somebody who asks to join a project. */
export interface JoinApplication {
  id: string
  avater: string
  name: string
  /** "男" or "女". */
  gender?: string
  age?: number
  postName?: string
  companyName?: string
  /** It came too long ago to be decided. */
  whetherExpire?: unknown
  /** "0" waits, "1" was accepted, "2" rejected. */
  checkStatus: string
  inviteUserName?: string
  inviteTime?: string
}

export const reqApplication = (ask: PageRequest & { projectId: string }) =>
  read.post<Records<JoinApplication>>('/ad-api/api/v3/project-app/community-user-apply/inviteCheckList', ask)

export const reqAgreeOrReject = (decision: {
  id: string
  checkStatus: '1' | '2'
  rejectReason: string
  communityId: string
}) => post('/app-api/community-user-apply/checkCommunityUserApply', decision)
