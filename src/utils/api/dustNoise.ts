import { read } from '../request'
import type { SupervisoryControl } from './cameras'

/* Stations that measure dust, noise and weather. */

export interface DustNoiseDevice {
  equName: string
  /** "在线" or "离线", in words. */
  online: string
  iotCode: string
  /** What the site platform knows it by. */
  equId: string
}

type Value = number | string | null

export interface DustNoiseRealtime {
  realtime?: {
    collect_time?: string
    collect_data?: Partial<
      Record<'PM25Value' | 'PM10Value' | 'Temperature' | 'Humidity' | 'Noise' | 'WindSpeed', Value>
    >
  } | null
}

export interface DustNoiseSample {
  monitortimeString: string
  pm10value?: Value
  pm25value?: Value
  noise?: Value
  temperature?: Value
  humidity?: Value
  windspeed?: Value
}

export interface DustNoiseAlarm {
  /** " PM10报警", with that blank. */
  alarm?: string | null
  monitortimeString: string
  pm10value?: Value
  pm25value?: Value
  noise?: Value
}

export interface DustNoiseAlarmShares {
  pm25AlarmScale: number
  pm10AlarmScale: number
  noiseAlarmScale: number
}

/** Times are milliseconds; an empty one sets no bound. */
interface Period {
  iotCode: string
  startTime: number | ''
  endTime: number | ''
}

export interface DustNoiseQuery extends Period {
  currentPage: number
  pageSize: number
  alarmType?: string
}

export interface DustNoisePage<T> {
  realtimeClickDustNoiseListVos: T[] | null
  total: number
}

const stations = '/plan-api/project-app/iotDustNoise'

export const noiseDeviceList = () => read.get<DustNoiseDevice[] | null>(`${stations}/projectDeviceList`)
export const noiseDetail = (of: { supervise_unique_id: string; equipment_id: string }) =>
  read.post<DustNoiseRealtime | null>('/open-api/supervise/project/equipment/detail', of)
export const noiseVideo = (iotCode: string) =>
  read.get<{ supervisoryControl?: SupervisoryControl | null } | null>(`${stations}/deviceVideoConfig`, {
    iotCode,
  })
export const noiseDataTrend = (of: Period) => read.post<DustNoiseSample[] | null>(`${stations}/dataTrend`, of)
export const noiseHistoricalData = (query: DustNoiseQuery) =>
  read.post<DustNoisePage<DustNoiseSample>>(`${stations}/deviceInfoData`, query)
export const deviceAlarmTotalList = (query: DustNoiseQuery) =>
  read.post<DustNoisePage<DustNoiseAlarm>>(`${stations}/deviceAlarmTotalList`, query)
export const deviceAlarmTypeTotal = (of: {
  iotCode: string
  startTimeMillisecond: number | ''
  endTimeMillisecond: number | ''
}) => read.get<DustNoiseAlarmShares | null>(`${stations}/deviceAlarmTypeTotal`, of)
