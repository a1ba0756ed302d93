import { read } from '../request'
import type { Records } from './paging'

/* What the cameras at the site's entrances recorded: vehicles and people. The login tells which site. */

export interface CaptureTrendPoint {
  time: string
  total: number
}

export interface VehicleTypeShare {
  vehicleType: string
  percentage: number | string
  number: number
}

export interface VehicleCaptureCount {
  plateNo: string
  vehicleType: string
  num: number
  lastTime: string
}

/** A vehicle or a person; `plateNo` names either. */
export interface CaptureSnapshot {
  img?: string | null
  plateNo?: string | null
  dateTime?: string | null
}

/** Local times with seconds; `null` sets no bound. */
interface Period {
  startTime: string | null
  endTime: string | null
}

export interface CaptureRecordQuery extends Period {
  current: number
  size: number
  /** Empty for all. */
  vehicleType: string
  plateNo: string
}

const entrances = '/project-api/v3/project/equipment'

export const todayVehicle = () =>
  read.post<{ todayInNum: number; curInSiteNum: number; todayPersonnelNum: number }>(`${entrances}/info`)
export const reqPersonnelTrend = (of: Period) =>
  read.post<CaptureTrendPoint[] | null>(`${entrances}/get-personnel-trend`, of)
export const reqCarTrend = (of: Period & { vehicleType: string }) =>
  read.post<CaptureTrendPoint[] | null>(`${entrances}/get-vehicle-trend`, of)
export const reqCarType = () => read.get<string[] | null>(`${entrances}/get-vehicle-type`)
/** How often each kind of vehicle passed. */
export const reqClapRanking = (of: Period) =>
  read.post<VehicleTypeShare[] | null>(`${entrances}/get-vehicle-type-ranking`, of)
export const reqCarRecord = (query: CaptureRecordQuery) =>
  read.post<Records<VehicleCaptureCount>>(`${entrances}/query-vehicle-record`, query)
export const reqRealRecording = (query: CaptureRecordQuery) =>
  read.post<Records<CaptureSnapshot>>(`${entrances}/query-vehicle-snapshot`, query)
/** Pictures of people who passed. */
export const personnel = (query: CaptureRecordQuery) =>
  read.post<Records<CaptureSnapshot>>(`${entrances}/query-personnel-snapshot`, query)
