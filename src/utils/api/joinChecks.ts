import { post } from '../request'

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
  post<{ adminCheck: number; subcontractingCheck: number }>(`${settings}/checkSettingInfo`)

export const projectCheckSettingUpdate = (form: { adminCheck: '0' | '1'; subcontractingCheck: '0' | '1' }) =>
  post(`${settings}/update`, form)

export const subcontractingCheckInfo = () =>
  post<SubcontractingCheck[]>(`${settings}/subcontractingCheckInfo`)

export const updateSubcontractingCheck = (form: Omit<CheckSwitch, 'name'>) =>
  post(`${settings}/updateSubcontractingCheck`, form)
