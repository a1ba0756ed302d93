/*
 * Checks how alarms are counted by day, how trends from three different calls become the same
 * points, and how an alarm is put into words. The trend calls get their replies anew before each
 * test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { edlast7days, getAlarmTrend, unloadAlarmTrend } from '@/utils/api/devices'
import { alarmText, countsOn, trendOf } from './alarms'

vi.mock('../site', () => ({ ofSite: async () => ({ supervise_unique_id: 'KS-2001' }) }))
vi.mock('@/utils/api/devices', () => ({
  edlast7days: vi.fn(),
  getAlarmTrend: vi.fn(),
  unloadAlarmTrend: vi.fn(),
}))

const reply = <T>(data: T) => ({ code: 200, msg: '', data })
/**
 * Totals run from "0" to "8" as text, averages from 0 to 1.6.
 */
const nineDays = Array.from({ length: 9 }, (_, day) => ({
  time: `2026-05-0${day + 1}`,
  total: String(day),
  average: day / 5,
}))
beforeEach(() => {
  vi.mocked(getAlarmTrend).mockResolvedValue(reply(nineDays))
  vi.mocked(unloadAlarmTrend).mockResolvedValue(reply(nineDays))
  vi.mocked(edlast7days).mockResolvedValue(reply([{ Key: '2026-05-01', Value: '0.2' }]))
})

test('a day counts its alarms wherever it stands in the list', () => {
  const days = ['2026-05-06', '2026-05-07', '2026-05-08']
  const alarms = Array.from({ length: 9 }, (_, at) => ({ time: `2026-05-0${9 - at}`, total: 9 - at }))
  expect(countsOn(days, alarms)).toEqual([6, 7, 8])
  // The same day of another year doesn't count, nor does an alarm without a time.
  expect(countsOn(days, [{ time: '2025-05-07', total: 3 }, { total: 2 }])).toEqual([0, 0, 0])
  expect(countsOn(days, null)).toEqual([0, 0, 0])
})

test('averages are rounded up, and smoke detectors show a week', async () => {
  const smog = await trendOf('Smog', '平均报警次数')
  expect(smog).toHaveLength(7)
  // The last seven of nine days begin with the third, whose average of 2 / 5 = 0.4 is rounded up
  // to 1.
  expect(smog[0]).toEqual({ day: '05-03', value: 1 })
  expect((await trendOf('Unload', '总报警次数')).at(-1)).toEqual({ day: '05-09', value: 8 })
  // Edge protection has its own call, and its values stay unrounded: 0.2 is not made 1.
  expect(await trendOf('EdgeProtection', '平均报警次数')).toEqual([{ day: '05-01', value: 0.2 }])
})

test('edge protection names each sensor that complains', () => {
  const record = { deviceName: '洞口', iotUniqueCode: '1', recordTime: '', alarm: '旧' }
  // Only known sensors in the state `异常` are named, so `lineLock1` and `somethingNew` are both
  // left out. The record's own `alarm` text counts only for other kinds of device.
  const flags = { bodyNear: '异常', lineLock1: '正常', sosHelp: '异常', somethingNew: '异常' }
  expect(alarmText({ ...record, ...flags }, 'EdgeProtection')).toBe('人体接近异常,SOS求助异常,')
  expect(alarmText(record, 'EdgeProtection')).toBe('')
  expect(alarmText(record, 'Unload')).toBe('旧')
})
