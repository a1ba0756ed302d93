import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import { useCalendar } from './calendar'
import { inPage } from '@/platform/pages/testPage'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 4, 31, 18), toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

test('a page that stays open overnight shows the new day and its month, unless somebody has chosen a day', () => {
  const { page, global } = inPage()
  page.visible = true
  const open = () => {
    let calendar!: ReturnType<typeof useCalendar>
    mount(
      defineComponent(() => ((calendar = useCalendar()), () => null)),
      { global },
    )
    return { calendar, shown: () => [calendar.month.value, calendar.day.value] }
  }
  const [untouched, chosen] = [open(), open()]
  chosen.calendar.month.value = '2026-04'
  expect(chosen.shown()).toEqual(['2026-04', '2026-04-01'])
  chosen.calendar.day.value = '2026-04-03'
  // The month that shows already is no other one.
  chosen.calendar.month.value = '2026-04'

  vi.setSystemTime(new Date(2026, 5, 1, 7))
  page.tell('show')
  expect(untouched.shown()).toEqual(['2026-06', '2026-06-01'])
  expect(chosen.shown()).toEqual(['2026-04', '2026-04-03'])
})
