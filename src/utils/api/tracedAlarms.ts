import { path, post, read } from '../request'
import type { Records } from './paging'

/* Alarms that a rule of the project raised, with the cameras that look at them. */

export interface DeviceAlarm {
  id: string | number
  alarmtypeName: string
  alarmtime: string
  projectName: string
  equipmentName?: string
  /** "Y" while its cameras keep their positions for it. */
  isLock?: string
  /** "Y" while somebody follows it up. */
  isTracking?: string
  videoConfigList?: { ChannelId: string; DeviceId: string; presetId: string }[] | null
}

export interface AlarmQuery {
  projectId: string
  /** A day, "2026-05-01"; empty for all. */
  createTime: string
  devicetype: string
  alarmtype: string
  /** "real-time" or "period" */
  statisticalperiodtype: string
  pageNum: number
  pageSize: number
}

export interface DictEntry {
  dictCode: string
  dictName: string
}

export const reqAlarmList = (query: AlarmQuery) =>
  read.post<Records<DeviceAlarm>>('/project-api/qvDeviceAlarm/list', query)
export const reqAlarmInfo = (id: string | number) =>
  read.get<DeviceAlarm>(path`/project-api/qvDeviceAlarm/info/${id}`)

export const reqIndicatorType = (statisticalperiodtype: string) =>
  read.get<DictEntry[] | null>(
    path`/project-api/projectRuleEngine/ruleEngineDictKey/${statisticalperiodtype}`,
  )
export const reqAlarmType = (devicetype: string) =>
  read.get<DictEntry[] | null>(path`/project-api/projectRuleEngine/ruleEngineDictItem/${devicetype}`)

interface Lock {
  qvDeviceAlarmId: string | number
  /** The positions of all its cameras. */
  videoPresetId: string[]
}
export const reqLockVideo = (lock: Lock) => post('/project-api/qvVideoPreset/vidMonInFo/lockVideo', lock)
export const reqUNVideo = (lock: Lock) => post('/project-api/qvVideoPreset/vidMonInFo/unLock', lock)
