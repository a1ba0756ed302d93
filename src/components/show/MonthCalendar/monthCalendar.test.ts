/*
 * Mounts the calendar on a fixed day and follows one month through marks, clicks and turning, by
 * button and by the `month` prop.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import MonthCalendar from './index.vue'

// Months count from 0, so this is 10 February; timers stay real because only `Date` is faked.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 1, 10, 9), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

test('a month shows its marks, turns by finger and by code, and leaves out what is disabled', async () => {
  const calendar = mount(MonthCalendar, {
    props: {
      marks: [
        { date: '2027-02-28', info: '剩3' },
        { date: '2027-02-28', info: '剩9' },
        { date: '2026-12-31 00:00:00' },
      ],
      disabled: (day: string) => day < '2027-02-10',
    },
  })
  const days = () => calendar.findAll('.day')
  // The first of February 2027 is a Monday.
  expect(calendar.get('.days').element.children[8]?.textContent?.trim()).toBe('1')
  expect(days().map((day) => day.text())).toHaveLength(28)
  expect(days().at(-1)?.text()).toBe('28 剩3')

  // Index 8 is the 9th, which is disabled and emits nothing; index 9 is the 10th.
  await days()[8]?.trigger('click')
  await days()[9]?.trigger('click')
  expect(calendar.emitted('update:modelValue')).toEqual([['2027-02-10']])

  await calendar.get('[aria-label=上个月]').trigger('click')
  expect(calendar.emitted('update:month')).toEqual([['2027-01']])
  await calendar.setProps({ month: '2026-12' })
  expect(days()).toHaveLength(31)
  // A mark without `info` is still announced, and its time of day doesn't matter.
  expect(days().at(-1)?.attributes('aria-label')).toBe('12月31日，有内容')
})
