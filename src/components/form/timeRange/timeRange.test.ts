/*
 * Checks which ranges of days the picker sends to its page, after a quick button, after the
 * calendar and after the page is shown again on another day. The calendar's overlay is faked
 * through `result`, and the date is fixed, as the quick ranges depend on it.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { inPage } from '@/platform/pages/testPage'
import TimeRange from './index.vue'

const result = vi.hoisted(() => vi.fn())
vi.mock('@/platform/overlay', () => ({ openOverlay: () => ({ result: result() }) }))

// Only `Date` is faked, so timers go on as usual.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 3, 10), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

const today = ['2027-01-03 00:00:00', '2027-01-03 23:59:59']
/**
 * 3 January 2027 is a Sunday, so the week that began on Monday reaches back into December.
 */
const week = ['2026-12-28 00:00:00', '2027-01-03 23:59:59']

test('the page decides with which days it begins, and a quick button changes them', async () => {
  const picker = mount(TimeRange, { props: { modelValue: today } })
  expect(picker.emitted()).toEqual({})
  expect(picker.get('[aria-pressed=true]').text()).toBe('今天')

  await picker.findAll('.quick button')[0]!.trigger('click')
  expect(picker.emitted('update:modelValue')).toEqual([[week]])
})

test('picked days are whole ones, and a calendar that is closed changes nothing', async () => {
  const picker = mount(TimeRange, { props: { modelValue: today, showdate: false } })
  // The calendar is closed without days first, and the one event expected below belongs to the
  // second round. Its two dates are widened to the start of the first day and the end of the last.
  for (const days of [undefined, [new Date(2026, 11, 30), new Date(2027, 0, 2)]]) {
    result.mockResolvedValueOnce(days)
    await picker.get('.days').trigger('click')
    await flushPromises()
  }
  expect(picker.emitted('update:modelValue')).toEqual([[['2026-12-30 00:00:00', '2027-01-02 23:59:59']]])
})

test('whoever looks again next morning sees the days of that morning, unless they picked some', async () => {
  const { page, global } = inPage()
  page.visible = true
  // The first range is that of the button 今天, while the second matches no quick button and so
  // counts as picked.
  const [quick, picked] = [today, ['2027-01-01 00:00:00', '2027-01-02 23:59:59']].map((modelValue) =>
    mount(TimeRange, { props: { modelValue }, global }),
  )
  // On the same day there is nothing to renew, so being shown again sends no event.
  page.tell('show')
  expect(quick!.emitted()).toEqual({})
  vi.setSystemTime(new Date(2027, 0, 4, 7))
  page.tell('show')
  await nextTick()
  expect(quick!.emitted('update:modelValue')).toEqual([[['2027-01-04 00:00:00', '2027-01-04 23:59:59']]])
  expect(picked!.emitted()).toEqual({})
})
