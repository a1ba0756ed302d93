/*
 * Checks the line about a task's end at a fixed moment, and the days on which the calendar shows a
 * task as running.
 */
import { describe, expect, test } from 'vitest'
import { busyDays, runsIn } from '../calendar/days'
import { endLine } from './list/tabs'

describe('the end of a task in a list', () => {
  // From this noon, 13:30 is 90 minutes away: too many for minutes, so 1.5 hours are cut to 1. The
  // 49 hours since 27 February make 2 days.
  const now = new Date('2026-03-01T12:00:00').getTime()
  test.each([
    ['progress|进行中', '2026-03-01 13:30:00', '1小时'],
    ['progress|进行中', '2026-02-27 11:00:00', '超时2天'],
    ['progress|进行中', '2026-03-01 12:00:00', '超时0分钟'],
    ['progress|进行中', '2027-05-01 12:00:00', ''],
    ['test|待验收', '2026-02-27 11:00:00', '已超期'],
    ['test|待验收', '2026-03-27 11:00:00', '待处理'],
    ['end|已取消', '2026-02-27 11:00:00', '已取消'],
    ['end|已完成', '2026-02-27 11:00:00', '已完成'],
  ])('%s until %s: %s', (flowItemName, endTime, state) => {
    expect(endLine({ flowItemName, endTime }, now)).toBe(`结束时间：${endTime} - ${state}`)
  })
})

test('the calendar marks every day on which a task runs, in the month that shows', () => {
  const task = { startTime: '2026-02-27 00:30:00', endTime: '2026-03-02 18:00:00' }
  expect(busyDays([task], '2026-02')).toEqual(['2026-02-27', '2026-02-28'])
  // A task without times marks no day.
  expect(busyDays([task, {}], '2026-03')).toEqual(['2026-03-01', '2026-03-02'])
  expect([runsIn(task, '2026-03'), runsIn(task, '2026-03-03')]).toEqual([true, false])
})
