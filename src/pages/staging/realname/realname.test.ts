/*
 * Checks the dates behind the attendance pages: marks in a calendar, the ranges of the ranking
 * periods, and the month a worker's page asks for. The clock stands at 9 o'clock on 5 January
 * 2027, so that going back crosses into another year.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { daysOf } from '@/areas/attendance/periods'
import { inPage } from '@/platform/pages/testPage'
import { storage } from '@/platform/storage'
import { useProjectStore } from '@/store/modules/project'
import { clockMarks } from './marks'
import DaysDetail from './realAttendance/DaysDetail.vue'

// Just Date is faked; real timers keep running for whatever the mounted page waits on.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 5, 9), toFake: ['Date'] }))
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a day with several passages gets one mark, in the year that is looked at', () => {
  const record = (time: string) => ({ time, deviceName: '', clockMethod: '', inOrOut: '' })
  const days = [
    { date: '05', records: [record('03-05 17:30:00'), record('03-05 07:02:11')] },
    { date: '04', records: [] },
  ]
  // The year comes from the month that was passed, 2025, although the clock says 2027. The day
  // without records gets no mark.
  expect(clockMarks(days, '2025-03')).toEqual([{ date: '2025-03-05', info: '打卡' }])
})

// Periods 3 and 4 begin 7 and 30 days before today and include today: 5 January less 30 days is 6
// December.
test.each([
  [1, '2027-01-05', '2027-01-05'],
  [2, '2027-01-04', '2027-01-04'],
  [3, '2026-12-29', '2027-01-05'],
  [4, '2026-12-06', '2027-01-05'],
])('period %i of a ranking covers whole days of the phone', (period, first, last) => {
  expect(daysOf(period)).toEqual({ startTime: `${first} 00:00:00`, endTime: `${last} 23:59:59` })
})

test('the days of a worker are those of the month that the calendar shows', async () => {
  const asked: unknown[] = []
  vi.stubGlobal('fetch', async (_url: string, { body }: RequestInit) => {
    const { monthDate } = JSON.parse(String(body)) as { monthDate: string }
    asked.push(monthDate)
    // The month that was asked for is echoed in the record, so the text on the page tells whose
    // answer it shows.
    const list = [{ time: `${monthDate} 07:00`, deviceName: '西门', clockMethod: '人脸', inOrOut: '进' }]
    const data = [{ date: `${monthDate}-01`, status: '异常', list }]
    return new Response(JSON.stringify({ code: 200, data }))
  })
  storage.set('tocken', 'ann')
  setActivePinia(createPinia())
  useProjectStore().current = {
    projectId: '1',
    projectName: '',
    identityType: '1',
    projectUserId: '',
    commentId: '',
  }
  const data = { userName: '陈铁柱', idCard: '990106' }
  const { global } = inPage({ data })
  const shown = mount(DaysDetail, { global })
  await flushPromises()
  // The selected day is the 5th, and the one record of the month lies on the 1st.
  expect(shown.text()).toContain('当天没有考勤记录')

  await shown.get('[aria-label=上个月]').trigger('click')
  await flushPromises()
  // One request for each month shown, and the step back from January also changes the year.
  expect(asked).toEqual(['2027-01', '2026-12'])
  // The record of 1 December shows without a tap on a day, so changing the month has moved the
  // selection to it.
  expect(shown.text()).toContain('2026-12 07:00')
  expect(shown.get('[aria-pressed=true]').text()).toContain('异常')
  shown.unmount()
})
