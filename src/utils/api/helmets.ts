import { read } from '../request'

/* Smart helmets: who wears them, how they are, where they are, and what they photographed. */

export interface HelmetDevice {
  personName?: string | null
  workType?: string | null
  phone?: string | null
  headPicUrl?: string | null
  /** 1 is online. */
  status: number
  equipmentSn: string
  iotUniqueCode: string
  projectId: string
  /** What the call page knows the helmet by. */
  sipid: string
}

export interface HelmetState {
  /** In per cent. */
  batL?: number | string
  /** -1 has none, 0 is weak. */
  gpsLevel?: number
  /** "1" records, "2" is watched, "3" is in a call. */
  inUse?: string
  /** "1" isn't worn, "2" is. */
  isWeared?: string
  netStrenth?: string | number
  tcardStatus?: string
  phonenumber?: string
  simDataNum?: string | number
  /** Latitude and longitude, in this order. */
  xPoint?: number | string
  yPoint?: number | string
}

export interface HelmetInfo {
  name?: string | null
  mobile?: string | null
  avater?: string | null
  status: number
  reportedData?: HelmetState | null
  alarmData?: { type: string; monitorTime: string; deviceId: string }[] | null
  latitude?: number | string | null
  longitude?: number | string | null
}

export interface HelmetPictureQuery {
  projectId: string
  /** Empty for all of the project. */
  iotUniqueCode?: string
  page: 1
  pageNum: number
  /** Unix seconds; empty for no bound. */
  startTime?: number | ''
  endTime?: number | ''
}

export const helmetList = (query: { projectId: string; userName: string; page: number; pageNum: number }) =>
  read.post<{ data: HelmetDevice[] | null; total: number }>('/app-api/helmet/list', query)
export const helmetInfo = (of: { projectId: string; deviceId: string; iotUniqueCode: string }) =>
  read.post<HelmetInfo | null>('/app-api/helmet/safety_helmet_info', of)
export const helmetPictures = (query: HelmetPictureQuery) =>
  read.post<{ list: { imageUrl: string }[] | null } | null>('/app-api/helmet/safety_helmet_pic', query)
