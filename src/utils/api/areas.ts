import { post } from '../request'

export interface Area {
  areaName: string
  areaCode: string
}

/** The code whose children are the provinces. */
export const country = '100000'

/** The areas right below one. */
export const area = (ask: { parentId: string }) => post<Area[]>('/apix/area/list', ask)

/** The city and the province that a county belongs to. */
export const city = (ask: { id: string; parentId: '' }) =>
  post<{ city: { parentId: string }[]; province: { parentId: string }[] }[]>('/app-api/appDict/city', ask)
