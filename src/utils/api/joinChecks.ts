import { post } from '../request'

/** A company or a department whose newcomers wait for a decision, or don't. */
export interface SubcontractingCheck {
  id: string
  type: string
  needApply: number
}

const settings = '/ad-api/api/v3/project/projectCheckSetting'

/** At which levels somebody who joins the project is reviewed; 1 means on. */
export const checkSettingInfo = () =>
  post<{ adminCheck: number; subcontractingCheck: number }>(`${settings}/checkSettingInfo`)

export const projectCheckSettingUpdate = (form: { adminCheck: '0' | '1'; subcontractingCheck: '0' | '1' }) =>
  post(`${settings}/update`, form)

export const subcontractingCheckInfo = () =>
  post<SubcontractingCheck[]>(`${settings}/subcontractingCheckInfo`)

export const updateSubcontractingCheck = (form: SubcontractingCheck) =>
  post(`${settings}/updateSubcontractingCheck`, form)
