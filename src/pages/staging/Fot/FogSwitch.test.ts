/*
 * Mounts the switch with a mocked API and follows one command from the tap to the status that
 * confirms it. `says` sets what the status queries answer from then on, and the fake clock moves
 * the polling along in steps of five seconds. How often `queryStatus` was called shows whether a
 * cannon is still being watched, so the counts matter as much as the label on the button.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { SiteEquipment } from '@/utils/api/devices'
import { NoReply } from '@/platform/network'
import { inPage } from '@/platform/pages/testPage'
import FogSwitch from './FogSwitch.vue'

const calls = vi.hoisted(() => ({ queryStatus: vi.fn(), querySwitch: vi.fn() }))
vi.mock('@/utils/api/fogCannons', () => calls)

const device = { iotUniqueCode: 'iot-1', equipmentSn: 'sn-1', isDeviceOnline: 1 } as SiteEquipment
/**
 * The answer stays until the next call of `says`, so a test can change what the cannon does
 * halfway. The tests pass both '1' and 1, as the component has to read texts and numbers alike.
 */
const says = (data: unknown) => calls.queryStatus.mockResolvedValue({ code: 200, msg: '', data })

beforeEach(() => {
  vi.useFakeTimers()
  calls.querySwitch.mockResolvedValue({ code: 200 })
})
afterEach(() => void vi.useRealTimers())

test('a cannon is told the opposite of what it does, and watched until it does that', async () => {
  says('1')
  const cannon = mount(FogSwitch, { props: { device }, global: inPage().global })
  // Without a status there is no opposite to offer, so the button waits for the first answer.
  expect(cannon.find('.van-button').exists()).toBe(false)
  await flushPromises()
  expect(cannon.get('.van-button').text()).toBe('关闭')

  // Twice in a row, it is still watched once.
  for (let tap = 0; tap < 2; tap++) {
    await cannon.get('.van-button').trigger('click')
    await flushPromises()
  }
  // Both taps send false because the status still says 1: the command follows from the last known
  // status, not from the last command.
  expect(calls.querySwitch.mock.calls).toEqual([
    ['sn-1', false],
    ['sn-1', false],
  ])
  // One query came from mounting and one comes now. A second watch left over from the second tap
  // would make it three.
  await vi.advanceTimersByTimeAsync(5000)
  expect(calls.queryStatus).toHaveBeenCalledTimes(2)
  says(0)
  await vi.advanceTimersByTimeAsync(5000)
  expect(cannon.get('.van-button').text()).toBe('开启')
  expect(cannon.emitted('switched')).toHaveLength(1)
  // The status 0 matched the command, so 20 more seconds bring no fourth query.
  await vi.advanceTimersByTimeAsync(20_000)
  expect(calls.queryStatus).toHaveBeenCalledTimes(3)
})

test('a cannon whose reply got lost is watched, as it may have heard', async () => {
  says(0)
  const cannon = mount(FogSwitch, { props: { device }, global: inPage().global })
  await flushPromises()
  // A NoReply leaves open whether the command arrived, so polling starts as after a success. The
  // plain text in the next test is a refusal and starts none.
  calls.querySwitch.mockRejectedValueOnce(new NoReply('unreachable', true))
  await cannon.get('.van-button').trigger('click')
  await flushPromises()
  says(1)
  await vi.advanceTimersByTimeAsync(5000)
  expect(cannon.get('.van-button').text()).toBe('关闭')
})

test('nobody watches a cannon that was left, or that refused', async () => {
  says(0)
  const cannon = mount(FogSwitch, { props: { device }, global: inPage().global })
  await flushPromises()
  calls.querySwitch.mockRejectedValueOnce('设备离线，无法控制')
  await cannon.get('.van-button').trigger('click')
  await vi.advanceTimersByTimeAsync(20_000)
  expect(calls.queryStatus).toHaveBeenCalledTimes(1)

  // The rejection was for one call, so this tap succeeds and a watch begins. Unmounting has to end
  // it before its first query: the count stays at 1.
  await cannon.get('.van-button').trigger('click')
  await flushPromises()
  cannon.unmount()
  await vi.advanceTimersByTimeAsync(20_000)
  expect(calls.queryStatus).toHaveBeenCalledTimes(1)

  const hasty = mount(FogSwitch, { props: { device }, global: inPage().global })
  await flushPromises()
  // No flush between tap and unmount: the component may be gone before the reply is handled, and
  // that reply must not start a watch. The second query is the one from mounting `hasty`.
  await hasty.get('.van-button').trigger('click')
  hasty.unmount()
  await vi.advanceTimersByTimeAsync(20_000)
  expect(calls.queryStatus).toHaveBeenCalledTimes(2)
})
