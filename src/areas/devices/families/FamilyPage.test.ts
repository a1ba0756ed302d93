/*
 * Mounts the page for smoke detectors and checks it with no devices and with devices that fail to
 * load. The alarm calls have fixed replies, while each test sets the one reply of `liveDevices`
 * before it opens the page.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import FamilyPage from './FamilyPage.vue'

/**
 * `vi.mock` is moved above the imports, so a function that its factory uses has to be made in
 * `vi.hoisted`.
 */
const { liveDevices } = vi.hoisted(() => ({ liveDevices: vi.fn() }))
vi.mock('../site', () => ({ liveDevices, ofSite: async () => ({ supervise_unique_id: 'KS-2001' }) }))
vi.mock('@/store/modules/project', () => ({ currentDetail: async () => ({ id: '2001' }) }))
vi.mock('@/utils/api/devices', async (original) => ({
  ...(await original<object>()),
  alarmTop: async () => ({ data: [{ alarmCount: 7 }] }),
  getAlarmTrend: async () => ({ data: [] }),
  getAlarmRecord: async () => ({
    data: {
      alarmRecordTotal: 2,
      AlarmRecord: {
        smogAlarmRecords: [
          { deviceName: '配电房烟感', iotUniqueCode: '1', recordTime: null },
          { deviceName: '材料库烟感', iotUniqueCode: '2', recordTime: '2026-05-01 08:00:00' },
        ],
      },
    },
  }),
}))

const open = async () => {
  const page = mount(FamilyPage, { props: { family: 'smoke' }, global: inPage().global })
  await flushPromises()
  return page
}

test('a family without devices says so, and nothing else', async () => {
  liveDevices.mockResolvedValueOnce([])
  expect((await open()).text()).toBe('暂无设备')
})

test('its alarms can be read though its devices did not load, and one of them lacks its time', async () => {
  liveDevices.mockRejectedValueOnce('服务繁忙')
  const page = await open()
  expect(page.text()).toContain('服务繁忙')
  // The alarms lie behind the second tab, which must open although the first one failed.
  await page.findAll('[role=tab]')[1]!.trigger('click')
  await flushPromises()
  // With no devices known, the number per device has to read 0. The record without a time is
  // listed like the other.
  expect(page.text()).toContain('0 次/台')
  for (const name of ['配电房烟感', '材料库烟感']) expect(page.text()).toContain(name)
})
