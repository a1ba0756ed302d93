import { expect, test } from 'vitest'
import { newTask } from './newTask'

test.each([
  ['no priorities', undefined, { priorityLevel: 0, times: [] }],
  ['a priority without days', 0, { priorityLevel: 1, times: [] }],
  ['three days over the end of a month', 3, { times: ['2026-02-27 08:30:00', '2026-03-02 08:30:00'] }],
])('a quick task with %s', (_about, days, expected) => {
  const level = days === undefined ? undefined : { priority: 1, name: '重要且紧急', color: '#ED4014', days }
  expect(newTask('放线', level, new Date('2026-02-27T08:30:00'))).toMatchObject(expected)
})
