import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { daysFor } from './dates'

const range = ['2026-05-01 00:00:00', '2026-05-03 23:59:59'] as const
const [first, last] = range.map((time) => dayjs(time).valueOf()) as [number, number]

test('a range of days runs to its last second, in the words of each call', () => {
  expect(daysFor.dustNoise(range)).toEqual({ startTime: first, endTime: last })
  expect(daysFor.curingRooms(range)).toEqual({ staTime: first / 1000, endTime: (last + 1000) / 1000 - 1 })
  expect(daysFor.meters(range)).toEqual({ dateStart: range[0], dateEnd: range[1] })
  expect(daysFor.captures([])).toEqual({ startTime: null, endTime: null })
  expect(daysFor.recognitions([])).toEqual({ startTime: '', lastTime: '' })
})
