import { get, path, read } from '../request'

/** A fog cannon was switched on or off. */
export interface FogSwitchRecord {
  alarmTime?: string | null
  /** 0 is off. */
  equipmentType: number | string
  alarmType: string
}

export interface FogRecordQuery {
  iotUniqueCode: string
  current: number
  size: number
  /** Unix seconds; empty for no bound. */
  startTime: number | ''
  endTime: number | ''
  equipmentName: ''
  equipmentType: ''
}

export const FotRecord = (query: FogRecordQuery) =>
  read.post<{ alarmQueryVos: FogSwitchRecord[] | null; total: number } | null>(
    '/project-api/v3/project/equipment/fogData',
    query,
  )
/** 1 while it sprays. */
export const queryStatus = (iotUniqueCode: string) =>
  read.get<number | string>(path`/project-api/project-video/fogCurrentState/${iotUniqueCode}`)
/** Switches a fog cannon on or off. */
export const querySwitch = (equipmentSn: string, on: boolean) =>
  get(path`/project-api/project-video/fogSwitch/${equipmentSn}/${String(on)}`)
