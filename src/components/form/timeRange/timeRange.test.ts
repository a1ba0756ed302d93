import { mount } from '@vue/test-utils'
import { Calendar } from 'vant'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { pageKey } from '@/platform/pages/hooks'
import { OpenPage } from '@/platform/pages/page'
import TimeRange from './index.vue'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 3, 10), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

const open = (props: { type: string; showdate?: boolean }) =>
  mount(TimeRange, {
    props,
    global: {
      provide: { [pageKey as symbol]: new OpenPage({ path: 'pages/devices', meta: {} }, '') },
      stubs: { VanCalendar: true },
    },
  })
const today = ['2027-01-03 00:00:00', '2027-01-03 23:59:59']
const week = ['2026-12-28 00:00:00', '2027-01-03 23:59:59']

test.each([
  ['noise', 4, today],
  ['crane', 2, week],
])('a range for "%s" begins by itself', (type, index, range) => {
  const picker = open({ type })
  expect(picker.emitted('change')).toEqual([[range]])
  expect(picker.emitted('update:modelValue')).toEqual([[range]])
  expect(picker.emitted('update:selectedIndex')).toEqual([[index]])
})

test('the calendar hides the video while it is open, and changes nothing until days are picked', async () => {
  const picker = open({ type: 'crane', showdate: false })
  expect(picker.emitted()).toEqual({})

  await picker.get('.days').trigger('click')
  expect(picker.emitted('update-videoShow')).toEqual([[false]])
  expect(picker.emitted()).not.toHaveProperty('update:selectedIndex')

  const calendar = picker.getComponent(Calendar)
  calendar.vm.$emit('closed')
  expect(picker.emitted('update-videoShow')).toEqual([[false], [true]])
  expect(picker.emitted()).not.toHaveProperty('change')

  calendar.vm.$emit('confirm', [new Date(2026, 11, 30), new Date(2027, 0, 2)])
  expect(picker.emitted('change')).toEqual([[['2026-12-30 00:00:00', '2027-01-02 23:59:59']]])
})
