import { read } from '../request'

/* Unsafe behaviour that was recognised in pictures. Times are Unix seconds; an empty one sets no bound. */

export interface AiRecognitionCount {
  /** "未佩戴安全帽", or "正常". */
  Key: string
  Value: number | string
}

export interface AiAlarmTrendPoint {
  /** A day, or a day and a time. */
  date?: string | null
  wpdaqm: number
  wcfgy: number
  cy: number
  dsj: number
}

export interface AiRecognitionRecord {
  picFeatures: string
  alarm: string
  zptime: string
}

interface Period {
  startTime: number | ''
  lastTime: number | ''
}

export interface AiRecordQuery extends Period {
  page: number
  size: number
  /** Empty for all. */
  snapType: string
  supervise_unique_id: string
}

const recognitions = '/project-api/v3/project/equipment'

export const ZPTJ = (of: Period & { supervise_unique_id: string }) =>
  read.post<AiRecognitionCount[] | null>(`${recognitions}/selectCountWZTJ`, of)
export const selectAllAlarmZPZS = (of: Period) =>
  read.post<AiAlarmTrendPoint[] | null>(`${recognitions}/selectAllAlarmZPZS`, of)
export const ZPJL = (query: AiRecordQuery) =>
  read.post<{ total: number; zpjl: AiRecognitionRecord[] | null } | null>(
    `${recognitions}/selectCountZPJL`,
    query,
  )
