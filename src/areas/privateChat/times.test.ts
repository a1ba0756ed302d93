/*
 * Checks how a message's time shortens with its day, against a fixed present.
 */
import { expect, test } from 'vitest'
import { timeLabel } from './times'

/**
 * Months count from 0, so this is noon on 2 May 2026.
 */
const now = new Date(2026, 4, 2, 12)

test.each([
  [new Date(2026, 4, 2, 0, 10), '00:10'],
  [new Date(2026, 4, 1, 23, 59), '昨天 23:59'],
  [new Date(2024, 2, 5, 9, 7), '2024年03月05日 09:07'],
])('%s reads %s', (time, label) => {
  expect(timeLabel(time.getTime(), now)).toBe(label)
})

test('on the first day of a month, yesterday has its full date', () => {
  expect(timeLabel(new Date(2026, 3, 30, 8).getTime(), new Date(2026, 4, 1))).toBe('2026年04月30日 08:00')
})
