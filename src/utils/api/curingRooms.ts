import { read } from '../request'

export interface CuringTrendPoint {
  /** "2026-05-01 08:00:00" */
  key: string
  value: number | string
}

export interface CuringRoomRecord {
  equipmentName: string
  temperature: number | string
  humidity: number | string
  time?: string | null
}

export interface CuringRecordQuery {
  IotUniqueCode: string
  page: number
  size: number
  /** Unix seconds; empty for no bound. */
  staTime: number | ''
  endTime: number | ''
}

/** The last day of a sensor. */
export const StandardData = (of: { dataType: 'Temperature' | 'Humidity'; iotUniqueCode: string }) =>
  read.post<CuringTrendPoint[] | null>('/project-api/v3/project/equipment/cur', of)
export const recordData = (query: CuringRecordQuery) =>
  read.post<{ data: CuringRoomRecord[] | null; Total: number } | null>(
    '/project-api/v3/project/equipment/reco',
    query,
  )
