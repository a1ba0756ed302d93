/*
 * Checks the arithmetic of the wheels on plain values, without a component. Most tests read a text
 * into six numbers, let one function work on them and compare the numbers or the text written
 * back. `now` fills in whatever a text lacks.
 */
import { expect, test } from 'vitest'
import { endsOf, limitsOf, opened, readMoment, shownIn, taken, turned, writeMoment } from './wheels'

const full = 'YYYY-MM-DD HH:mm:ss'
const now = [2027, 1, 3, 10, 20, 30]
/**
 * Gives the ends of each wheel that the format shows, for a moment that isn't moved into the
 * limits first.
 */
const ends = (format: string, chosen: string, min?: string, max?: string) => {
  const moment = readMoment(chosen, format, now)
  return shownIn(format).map((place) => endsOf(place, moment, limitsOf(format, min, max)))
}

// Numbers beyond the format are dropped, as the 15 seconds are. A year is written without padding,
// so 970 stays three digits, and an empty text takes everything from `now`.
test.each([
  ['YYYY-MM-DD', '2024-05-03', '2024-05-03'],
  ['YYYY-MM', '2024-05-03', '2024-05'],
  ['HH:mm', '08:30:15', '08:30'],
  ['YYYY', '970', '970'],
  [full, '', '2027-01-03 10:20:30'],
])('%s reads "%s" and writes "%s"', (format, text, written) => {
  expect(writeMoment(readMoment(text, format, now), format)).toBe(written)
})

// A limit narrows a wheel only while all the numbers before it equal the limit's. At 17:10 the
// hour is that of 17:30, so minutes end at 30; the start at 08:00 no longer matters. The year 1900
// divides by 100 but not by 400, so its February has 28 days.
test.each([
  [
    'no limits',
    'YYYY-MM-DD',
    '2024-02-10',
    [],
    [
      [970, 2500],
      [1, 12],
      [1, 29],
    ],
  ],
  [
    'no leap year',
    'YYYY-MM-DD',
    '1900-02-10',
    [],
    [
      [970, 2500],
      [1, 12],
      [1, 28],
    ],
  ],
  [
    'a working day',
    'HH:mm',
    '17:10',
    ['08:00', '17:30'],
    [
      [8, 17],
      [0, 30],
    ],
  ],
  [
    'the same day',
    full,
    '2024-03-15 10:20:40',
    ['2024-03-15 10:20:30', '2024-03-15 18:00:00'],
    [
      [2024, 2024],
      [3, 3],
      [15, 15],
      [10, 18],
      [20, 59],
      [30, 59],
    ],
  ],
])('wheels go from their first to their last number: %s', (_case, format, chosen, [min, max], all) => {
  expect(ends(format, chosen, min, max)).toEqual(all)
})

// A month past its end goes to the last one, 11 to 6 here, and the day is then judged within that
// month. A day past its end falls to the first.
test.each([
  ['the 31st is lost in February', '2025-02-31', {}, '2025-02-01'],
  ['a day that the month has stays', '2025-02-28', {}, '2025-02-28'],
  ['a month after the end becomes the last', '2025-11-05', { max: '2025-06-15' }, '2025-06-05'],
])('after a turn %s', (_case, text, { max }: { max?: string }, stands) => {
  const format = 'YYYY-MM-DD'
  const moment = turned(readMoment(text, format, now), shownIn(format), limitsOf(format, '', max))
  expect(writeMoment(moment, format)).toBe(stands)
})

// Wheels are fitted from the left: 2026 becomes 2025, which brings the limit of June into play,
// and June that of the 15th.
test('wheels open as near as they come', () => {
  const format = 'YYYY-MM-DD'
  const moment = opened(
    readMoment('2026-12-31', format, now),
    shownIn(format),
    limitsOf(format, '', '2025-06-15'),
  )
  expect(writeMoment(moment, format)).toBe('2025-06-15')
})

// The distance is counted in the smallest unit shown. The start goes on by 6 days, 4 months and 2
// hours, and the end by as much, across the new year too.
test.each([
  ['YYYY-MM-DD HH:mm', '2026-12-30 18:00', '2026-12-29 08:00', '2027-01-04 08:00', '2027-01-05 18:00'],
  ['YYYY-MM', '2026-03', '2026-01', '2026-05', '2026-07'],
  ['HH:mm', '17:30', '16:00', '18:00', '19:30'],
])('an end goes as far as its start: %s', (format, end, start, next, stands) => {
  expect(taken(end, start, next, format)).toBe(stands)
})
