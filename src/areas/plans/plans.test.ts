/*
 * Checks the pure functions behind a plan's log and its rights: grouping entries, telling a
 * change, and merging and ordering the roles that were ticked. `entry` builds a log record in
 * which only the person, the day and the record vary.
 */
import { expect, test } from 'vitest'
import type { PlanLogRecord } from '@/utils/api/plans'
import { changeOf, concernedBy, groupLog } from './log'
import { layRights, rightsOf, sentRights } from './rights'

const entry = (userId: number, ymd = '05-01', record: PlanLogRecord['record'] = null): PlanLogRecord => ({
  detail: '',
  userId,
  record,
  time: { ymd, week: '星期五', segment: '上午', hi: '08:00' },
})

test('what one person did on a day stands together, also when others came between or a page ended', () => {
  // The last entry comes after another day has begun, yet joins the group that person 2 already
  // has on 05-01, so both people count two there.
  const days = groupLog([entry(1), entry(2), entry(1), entry(1, '04-30'), entry(2)])
  expect(days.map(({ ymd, groups }) => [ymd, groups.map((one) => [one.userId, one.entries.length])])).toEqual(
    [
      [
        '05-01',
        [
          [1, 2],
          [2, 2],
        ],
      ],
      ['04-30', [[1, 1]]],
    ],
  )
})

// An empty old value or an unchanged one leaves only the new value; a missing new value reads as a
// dash.
test.each([
  [
    ['旧', '新'],
    ['旧', '新'],
  ],
  [['', '新'], ['新']],
  [['同', '同'], ['同']],
  [
    ['旧', null],
    ['旧', '-'],
  ],
  [null, []],
])('a change from %j is told as %j', (change, expected) => {
  expect(changeOf(entry(1, '', { change }))).toEqual(expected)
})

test('an entry may concern one person or several', () => {
  expect([3, [3, '监理'], null].map((userId) => concernedBy(entry(1, '', { userId })))).toEqual([
    [3],
    [3, '监理'],
    [],
  ])
})

test('rights are saved whole: what was not shown stays, what the server lacks is nobody’s', () => {
  // Ids may come as strings and leave as numbers. The pushed 3 moves before 2, since roles are
  // sent in the order 1, 3, 4, 2.
  const rights = rightsOf({ taskListAdd: ['1', '2'], taskUpdate: [1, 2] })
  rights.taskUpdate.push(3)
  expect(sentRights(rights)).toMatchObject({ taskListAdd: [1, 2], taskUpdate: [1, 3, 2], taskMove: [] })
})

test('what two people tick at the same time is all there, also for the same right', () => {
  const before = rightsOf({ taskUpdate: [1, 2], taskMove: [1] })
  const mine = { ...before, taskUpdate: [1, 2, 3] }
  const now = { ...before, taskUpdate: [1], taskMove: [1, 4] }
  // For `taskUpdate`, 3 was added here and 2 taken away there, which leaves 1 and 3.
  expect(sentRights(layRights(mine, before, now))).toMatchObject({ taskUpdate: [1, 3], taskMove: [1, 4] })
})
