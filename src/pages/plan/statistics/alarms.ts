/*
 * Maps each kind of device to a title and its alarm counters, and turns the server's daily totals
 * into figures by kind of alarm. The key in each pair is what `alarmFigures` looks up in a day's
 * totals, while the name only labels the result. The order of the pairs is therefore the order of
 * the series. A key has to match the server's spelling exactly, since one that isn't found counts
 * as 0 and raises no error.
 */
import { dayIn } from '@/functions/dates'
import type { AlarmingKind, IotAlarmTotals } from '@/utils/api/statistics'

/** What can go wrong, in words and as the server calls it. */
type Kinds = readonly (readonly [name: string, key: string])[]

/** The kinds of device that raise alarms, in the order of their cards. */
export const devices: Record<AlarmingKind, { title: string; kinds: Kinds }> = {
  TowerCrane: {
    title: '塔吊设备',
    kinds: [
      ['倾角', 'angleAlarmTotal'],
      ['碰撞', 'collisionAlarmTotal'],
      ['高度', 'heightAlarmTotal'],
      ['幅度', 'marginAlarmTotal'],
      ['力矩', 'momentAlarmTotal'],
      ['倾翻', 'tippingAlarmTotal'],
      ['重量', 'weightAlarmTotal'],
    ],
  },
  DustNoise: {
    title: '扬尘设备',
    kinds: [
      ['噪音', 'noiseAlarmTotal'],
      ['PM10', 'pm10AlarmTotal'],
      ['PM2.5', 'pm25AlarmTotal'],
    ],
  },
  Elevator: {
    title: '升降机设备',
    kinds: [
      ['倾角', 'angleAlarmTotal'],
      ['高度', 'heightAlarmTotal'],
      ['门锁状态', 'lockAlarmTotal'],
      ['速度', 'peedAlarmTotal'],
      ['人群', 'peopleAlarmTotal'],
      ['重量', 'weightAlarmTotal'],
    ],
  },
  AIImage: {
    title: 'AI设备',
    kinds: [
      ['有人闯入', 'intrudeAlarmTotal'],
      ['未穿反光衣', 'reflectiveAlarmTotal'],
      ['未戴安全帽', 'safetyAlarmTotal'],
    ],
  },
  EdgeProtection: {
    title: '临边防护设备',
    kinds: [
      ['磁锁1', 'ciOneAlarmTotalVo'],
      ['磁锁2', 'ciTwoAlarmTotalVo'],
      ['线锁1', 'lockOneAlarmTotalVo'],
      ['线锁2', 'lockTwoAlarmTotalVo'],
      ['人体接近', 'nearAlarmTotalVo'],
      ['SOS求助', 'sosAlarmTotalVo'],
    ],
  },
  SmartHelmet: {
    title: '安全帽设备',
    kinds: [
      ['体温', 'bodyTemperatureAlarmTotal'],
      ['脱帽', 'bonnetAlarmTotal'],
      ['离开工作区域', 'leaveAlarmTotal'],
      ['手动报警', 'operationAlarmTotal'],
      ['进入禁区', 'restrictedAlarmTotal'],
      ['静默', 'silentAlarmTotal'],
      ['SOS', 'sosAlarmTotal'],
      ['温度', 'temperatureAlarmTotal'],
    ],
  },
  Unload: {
    title: '卸料平台',
    kinds: [
      ['重量', 'weightAlarmTotal'],
      ['欠压报警', 'baAlarmTotal'],
      ['偏斜', 'biasAlarmTotal'],
    ],
  },
  Pit: { title: '深基坑设备', kinds: [['位置偏移', 'AlarmTotal']] },
  Smog: {
    title: '烟雾设备',
    kinds: [
      ['低压', 'pressureAlarmTotalVo'],
      ['防拆', 'proofAlarmTotalVo'],
      ['报警复位', 'resetTingAlarmTotalVo'],
      ['烟雾', 'smogAlarmTotalVo'],
    ],
  },
}

/** How often each thing went wrong, on each day and in all. */
export function alarmFigures(kinds: Kinds, found: IotAlarmTotals['alarmInfoTotals']) {
  // Without totals there are no days, yet each kind still gets a series, with empty data and a
  // total of 0.
  const days = found ?? []
  return {
    days: days.map(({ day }) => dayIn(day)),
    series: kinds.map(([name, key]) => {
      // One number per day, at the same index as in `days`. Counts may come as text or be absent:
      // "2" becomes 2, and a missing one turns from NaN into 0. Left as text, they would be joined
      // by the sum below instead of added.
      const data = days.map(({ alarmInfoTotals }) => Number(alarmInfoTotals[key]) || 0)
      return { name, data, total: data.reduce((sum, count) => sum + count, 0) }
    }),
  }
}
