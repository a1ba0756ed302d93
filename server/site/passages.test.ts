// @vitest-environment node
import dayjs from 'dayjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { passagesOf, presentIn } from './passages.ts'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 2, 3, 10), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

test('the gates go on through the day, and what they told once holds', () => {
  const midnight = dayjs().startOf('day').valueOf()
  const morning = passagesOf('2001', midnight)
  expect(morning.length).toBeGreaterThan(10)
  expect(morning.every(({ time }) => time <= Date.now())).toBe(true)
  expect(presentIn('2001')).toHaveLength(new Set(morning.map(({ member }) => member)).size)

  vi.setSystemTime(new Date(2027, 2, 3, 23))
  const evening = passagesOf('2001', midnight)
  expect(evening.length).toBeGreaterThan(morning.length)
  expect(evening.slice(-morning.length)).toEqual(morning)
  expect(presentIn('2001').length).toBeLessThan(5)
})

test('nobody is on two sites on one day', () => {
  const places = ['2001', '2002', '2003'].flatMap((project) => passagesOf(project))
  const days = new Map<string, string>()
  for (const { member, time } of places) {
    const day = `${member.personId} ${dayjs(time).format('YYYY-MM-DD')}`
    expect(days.get(day) ?? member.projectId).toBe(member.projectId)
    days.set(day, member.projectId)
  }
  expect(new Set(days.values()).size).toBe(3)
})
