/*
 * Checks the arithmetic of the time line with plain numbers, without drawing anything: which days
 * and months are seen, where bars stand and how a drag changes them. It also covers the times that
 * tasks with missing or odd dates are drawn at, and the filter by step or person.
 */
import { expect, test } from 'vitest'
import type { TaskRecord } from '@/store/modules/plan'
import { barOf, daysIn, dragged, monthsIn, type Sight } from './geometry'
import { passes, spanOf } from './items'

/**
 * Text with a time but no zone is read as local time, as the geometry does with its days.
 */
const at = (text: string) => new Date(text).getTime()
const today = at('2026-05-30T00:00')
/**
 * Five days fit into this width.
 */
const sight: Sight = { today, offset: 0, width: 400, dayWidth: 80 }
const hour = 3_600_000

test('today begins at the left edge, and half a day later half of it is seen', () => {
  const days = (offset: number) =>
    daysIn({ ...sight, offset })
      .slice(0, 3)
      .map(({ date, width }) => [date, width])
  // The list starts one day before the first whole one. With offset 0 that is the 29th, with no
  // width; with offset 40 it is the 30th, with 80 - 40 = 40 pixels left.
  expect(days(0)).toEqual([
    [29, 0],
    [30, 80],
    [31, 80],
  ])
  expect(days(40)).toEqual([
    [30, 40],
    [31, 80],
    [1, 80],
  ])
})

test('each month is as long as what is seen of it', () => {
  const months = monthsIn(sight).map(({ text, width }) => [text, Math.round(width)])
  // Two days of May are left, a second short, hence the rounding; June has 30 * 80.
  expect(months).toEqual([
    ['2026-05', 160],
    ['2026-06', 2400],
  ])
})

test.each([
  ['in sight', 0, 24, { left: 0, width: 80, hidden: 0, beyond: 0 }],
  ['that began before', -24, 24, { left: -80, width: 160, hidden: 80, beyond: 0 }],
  ['that goes on beyond', 96, 144, { left: 320, width: 160, hidden: 0, beyond: 80 }],
  ['of long ago', -2400, -2376, { left: -96, width: 80, hidden: 0, beyond: 0 }],
  ['of next year', 9600, 9624, { left: 480, width: 80, hidden: 0, beyond: 0 }],
])('a bar %s', (_where, from, to, expected) => {
  // A bar 100 days back would stand at -8000 and is held at -1.2 * 80 = -96; one 400 days ahead is
  // held at 1.2 * 400 = 480.
  expect(barOf({ start: today + from * hour, end: today + to * hour }, sight)).toEqual(expected)
})

test('the end of a bar stays behind its start', () => {
  const span = { start: 0, end: 24 * hour }
  expect(dragged(span, { end: true, distance: -79 }, 80)).toEqual({ start: 0, end: 0.3 * hour })
  // A whole day back puts the end exactly on the start, which already counts as too far.
  expect(dragged(span, { end: true, distance: -80 }, 80)).toBeUndefined()
  expect(dragged(span, { end: false, distance: -80 }, 80)).toEqual({ start: -24 * hour, end: 0 })
})

test.each<[string, Partial<TaskRecord>, string, string]>([
  ['without times', {}, '2026-05-01T08:00', '2026-05-02T08:00'],
  [
    'of a moment',
    { startTime: '2026-05-03 09:00:00', endTime: '2026-05-03 09:00:00' },
    '2026-05-03T09:00',
    '2026-05-03T23:59:59',
  ],
  [
    'that ends too early',
    { startTime: '2026-05-03 09:00:00', endTime: '2026-05-01 09:00:00' },
    '2026-05-03T09:00',
    '2026-05-03T09:01',
  ],
])('a task %s is drawn all the same', (_what, times, start, end) => {
  const span = spanOf({ id: 1, createTime: '2026-05-01 08:00:00', ...times })
  expect(span).toEqual({ start: at(start), end: at(end) })
})

test('the chart can be narrowed to a step or a person', () => {
  const task: TaskRecord = {
    id: 1,
    flowItemId: 2,
    taskUser: [
      { userId: 7, owner: 1 },
      { userId: 8, owner: 0 },
    ],
  }
  const filters = [
    {},
    { value: 2 },
    { value: '3' },
    { value: 'user:7', userId: 7 },
    { value: 'user:8', userId: 8 },
  ]
  // A step may be given as text or number, and a person counts only as owner, so user 8 doesn't
  // pass.
  expect(filters.map((filter) => passes(task, filter))).toEqual([true, true, false, true, false])
})
