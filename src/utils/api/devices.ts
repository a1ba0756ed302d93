import { read } from '../request'
import type { SupervisoryControl } from './cameras'

/* The supervised devices of a site: what they measure, and what they raised alarms for. */

/** What a device sent last. Which values there are depends on its kind; they are shown as they come. */
export interface EquipmentRealtimeInfo {
  deviceName?: string
  monitorTime?: string
  alarms?: { time?: string; total: number | string }[] | null
  weight?: string | number
  height?: string | number
  margin?: string | number
  moment?: string | number
  rotation?: string | number
  dipAngle?: string | number
  windSpeed?: string | number
  /** The address of its camera, which may be all that is known of it. */
  monitorVideo?: string
}

export interface SiteEquipment {
  id: string
  equipmentName: string
  equipmentSn: string
  iotUniqueCode: string
  isDeviceOnline: boolean | number
  gb28181Uri?: string
  supervisoryControl?: SupervisoryControl | null
  info?: EquipmentRealtimeInfo | null
}

/** The devices of a kind, in the project that the site platform knows by this key. */
export interface DeviceQuery {
  equipment_type: string
  supervise_unique_id: string
  /** Part of a name. */
  equipment_name?: string
}

/** The kinds that count their alarms. */
export type AlarmStatisticsType = 'TowerCrane' | 'Elevator' | 'Smog' | 'EdgeProtection' | 'Unload'

export const trendModes = ['总报警次数', '平均报警次数'] as const
export type TrendMode = (typeof trendModes)[number]

export interface AlarmTrendDay {
  /** "2026-05-01" */
  time: string
  total: number | string
  average: number | string
}

/** The same for edge protection, which counts in a place of its own. */
export interface EdgeTrendDay {
  Key: string
  Value: number | string
}

/** An alarm in the list of its kind. Those of edge protection have a field for each sensor in place of a text. */
export interface DeviceAlarmRecord {
  deviceName: string
  alarm?: string
  iotUniqueCode: string
  recordTime?: string | null
}

export interface AlarmRecordQuery {
  equipment_type: AlarmStatisticsType
  project_id: string
  alarm_type: string | null
  /** Empty for all devices. */
  iotUniqueCode?: string
  start_timestamp: ''
  end_timestamp: ''
  pageNo: number
  pageSize: number
}

const site = '/open-api/supervise/project/equipment'
const devices = '/project-api/v3/project/equipment'

export const equipment = {
  queryDevice: (query: DeviceQuery) => read.post<SiteEquipment[] | null>(`${site}/query`, query),
}
/** The same devices with what they sent last. */
export const doris = {
  queryDevice: (query: DeviceQuery) => read.post<SiteEquipment[] | null>(`${site}/doris/appQuery`, query),
}
/** Has the platform look who is online. */
export const queryDeviceOnline = (query: DeviceQuery) => read.post(`${site}/query-online-status`, query)

/** The alarms of "今日", "昨日", "本周", "上周", "本月" or "上月", in parts. */
export const alarmTop = (of: { type: AlarmStatisticsType; time: string }) =>
  read.get<{ alarmCount: number | string }[] | null>(`${devices}/alarm-top`, of)
export const getAlarmRecord = (query: AlarmRecordQuery) =>
  read.post<{
    alarmRecordTotal: number
    AlarmRecord: Record<string, DeviceAlarmRecord[] | null> | null
  } | null>(`${devices}/query-alarm-record`, query)

export const getAlarmTrend = (of: { type: AlarmStatisticsType; alarmType: TrendMode }) =>
  read.get<AlarmTrendDay[] | null>(`${devices}/alarm-trend`, of)
export const edlast7days = (of: {
  DataType: 'EdgeRealtimeData'
  supervise_unique_id: string
  type: TrendMode
}) => read.post<EdgeTrendDay[] | null>(`${devices}/edlast-7days-statistic-data`, of)
export const unloadAlarmTrend = () => read.get<AlarmTrendDay[] | null>(`${devices}/unload-alarm-trend`)
