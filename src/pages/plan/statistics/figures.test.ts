/*
 * Checks the first and last day of the statistics periods around the edges of weeks and months,
 * and the summing of alarms.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { alarmFigures } from './alarms'
import { daysOf, type PeriodName } from './period'

// 1 March 2026 is a Sunday, so its week began six days earlier; the Monday after opens a new one.
// Last month is counted from the first of this month, so 31 March leads to February.
test.each<[PeriodName, string, string, string]>([
  ['seven', '2026-03-02', '2026-02-24', '2026-03-02'],
  ['theWeek', '2026-03-01', '2026-02-23', '2026-03-01'],
  ['theWeek', '2026-03-02', '2026-03-02', '2026-03-08'],
  ['thisMonth', '2026-01-31', '2026-01-01', '2026-01-31'],
  ['lastMonth', '2026-01-31', '2025-12-01', '2025-12-31'],
  ['lastMonth', '2026-03-31', '2026-02-01', '2026-02-28'],
])('%s on %s goes from %s to %s', (name, today, startTime, endTime) => {
  expect(daysOf(name, dayjs(today))).toEqual({ startTime, endTime })
})

test('alarms are summed up by what went wrong, and a day without one counts 0', () => {
  const kinds = [
    ['重量', 'weightAlarmTotal'],
    ['偏斜', 'biasAlarmTotal'],
  ] as const
  // One count is text and one is missing, to show that both end up as numbers.
  const figures = alarmFigures(kinds, [
    { day: '2026-03-07', alarmInfoTotals: { weightAlarmTotal: '2' } },
    { day: '2026-03-08', alarmInfoTotals: { weightAlarmTotal: 3, biasAlarmTotal: 1 } },
  ])
  expect(figures).toEqual({
    days: ['03-07', '03-08'],
    series: [
      { name: '重量', total: 5, data: [2, 3] },
      { name: '偏斜', total: 1, data: [0, 1] },
    ],
  })
})
