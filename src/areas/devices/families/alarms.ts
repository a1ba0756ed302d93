import { dayIn } from '@/functions/dates'
import {
  edlast7days,
  getAlarmTrend,
  unloadAlarmTrend,
  type AlarmStatisticsType,
  type DeviceAlarmRecord,
  type EquipmentRealtimeInfo,
  type TrendMode,
} from '@/utils/api/devices'
import { ofSite } from '../site'

/** The sensors of edge protection, by their fields in an alarm. */
const sensors: Record<string, string> = {
  bodyNear: '人体接近',
  lineLock1: '线锁1',
  lineLock2: '线锁2',
  ciLock1: '磁锁1',
  ciLock2: '磁锁2',
  ciLock3: '磁锁3',
  ciLock4: '磁锁4',
  jump: '翻越',
  zhengdong: '震动',
  sosHelp: 'SOS求助',
}

/** What went wrong, in words. Edge protection tells it sensor by sensor. */
export const alarmText = (record: DeviceAlarmRecord, type: AlarmStatisticsType): string =>
  type === 'EdgeProtection'
    ? Object.entries(record)
        .map(([field, state]) => (state === '异常' && sensors[field] ? `${sensors[field]}异常,` : ''))
        .join('')
    : (record.alarm ?? '')

/** A device's alarms on each of the days. */
export function countsOn(days: readonly string[], alarms: EquipmentRealtimeInfo['alarms']): number[] {
  const totals = new Map(alarms?.map(({ time, total }) => [time, Number(total)]))
  return days.map((day) => totals.get(day) ?? 0)
}

/** A day of a trend: "05-01" and its alarms. */
export interface TrendPoint {
  day: string
  value: number
}

/** How the alarms of a kind of device went lately, in all or for each device. */
export async function trendOf(type: AlarmStatisticsType, mode: TrendMode): Promise<TrendPoint[]> {
  if (type === 'EdgeProtection') {
    const { data } = await edlast7days({ DataType: 'EdgeRealtimeData', ...(await ofSite()), type: mode })
    return (data ?? []).map(({ Key, Value }) => ({ day: dayIn(Key), value: Number(Value) }))
  }
  const { data } = await (type === 'Unload' ? unloadAlarmTrend() : getAlarmTrend({ type, alarmType: mode }))
  const days = (data ?? []).map(({ time, total, average }) => ({
    day: dayIn(time),
    value: mode === '总报警次数' ? Number(total) : Math.ceil(Number(average)),
  }))
  return type === 'Smog' ? days.slice(-7) : days
}
