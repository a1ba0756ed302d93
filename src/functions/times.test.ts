import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getTenDaysAgoTimestamp, getTime, getTimeRange, format } from './dates'
import { countDownFormat, date2string, formatDate, formatTime, secondsOf } from './times'

const at = (text: string) => vi.setSystemTime(new Date(text))
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test.each([
  ['2026-03-01 10:20:00', '10:20'],
  ['2026-02-28 23:59:00', '昨天 23:59'],
  ['2026-02-27 08:00:00', '02-27'],
  ['2025-12-31 08:00:00', '2025-12-31'],
  ['soon', ''],
])('a list shows %s as %s on the first of March', (time, shown) => {
  at('2026-03-01T10:30:00')
  expect(formatTime(time)).toBe(shown)
})

test.each([
  [90061, '1天,01小时'],
  [3 * 86400 + 60, '3天,01分钟'],
  [3725, '01:02:05'],
  [59, '59s'],
  [0, '0s'],
  [-3725, '-01:02:05'],
  [-9 * 86400, '-9天'],
  [604800, '03-08'],
])('%i seconds before a date its countdown reads %s', (left, shown) => {
  at('2026-03-01T12:00:00')
  const now = secondsOf()
  expect(countDownFormat(formatDate(undefined, now + left), now)).toBe(shown)
})

test('dates become texts at any depth, time texts stay', () => {
  const date = new Date(2026, 0, 5, 7, 8, 9)
  const form = { times: [date], name: 'a', none: null }
  expect(date2string(form)).toEqual({ times: ['2026-01-05 07:08:09'], name: 'a', none: null })
  expect(form.times[0]).toBe(date)
  expect(formatDate('Y-m-d', '2026-01-05 07:08')).toBe('2026-01-05 07:08')
  expect(formatDate('Y-m-d', String(secondsOf('2026-01-05 07:08:09')))).toBe('2026-01-05')
})

test('ranges of days cross months and years', () => {
  at('2027-01-03T15:00:00')
  expect(getTime(4)).toEqual(['2026-12-30', '2026-12-31', '2027-01-01', '2027-01-02', '2027-01-03'])
  expect(getTimeRange()).toEqual(['2026-12-28 00:00:00', '2027-01-03 23:59:59'])
  expect(getTimeRange(3)).toEqual(['2027-01-02 00:00:00', '2027-01-02 23:59:59'])
  expect(() => getTimeRange('30days' as '7days')).toThrow(
    'Invalid type. Use "today", "yesterday", or "7days".',
  )
  at('2028-02-29T15:00:00')
  expect(getTenDaysAgoTimestamp()).toBe(new Date(2018, 2, 1).getTime())
  expect(format('发布于 2026-5-7 9:05:33 来自工地')).toBe('2026-5-7 9:05')
})
