/*
 * Drives the composable through the handlers it gives to a mocked `openSocket`, playing the
 * server: open, message, close. A small component hosts it, because it connects on mounting and
 * cleans up when its scope ends.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { SocketEvents } from '@/platform/network'
import { useHelmetPosition } from './position'

const { openSocket, send, close } = vi.hoisted(() => ({ openSocket: vi.fn(), send: vi.fn(), close: vi.fn() }))
// Just `openSocket` is replaced. `connectAgain` stays the real one, so its delay runs on the fake
// clock.
vi.mock(import('@/platform/network'), async (original) => ({ ...(await original()), openSocket }))

/**
 * Read anew at each call, so after a reconnection these are the handlers of the newest socket.
 */
const events = () => openSocket.mock.lastCall?.[1] as Required<SocketEvents>
beforeEach(() => {
  vi.useFakeTimers()
  openSocket.mockReset().mockReturnValue({ send, close })
})
afterEach(() => void vi.useRealTimers())

test('a helmet is followed over lost connections and broken frames until its page is left', async () => {
  let position!: ReturnType<typeof useHelmetPosition>
  const page = mount({ setup: () => ((position = useHelmetPosition('KS1')), () => '') })
  events().open()
  expect(send.mock.calls.map(([frame]) => frame)).toEqual([
    '{"cmd":"login","data":""}',
    '{"cmd":"Data","data":{"deviceId":"KS1","RData":"1","AData":"1"}}',
  ])
  events().message('{"data":{"x_point":"30.18","y_point":120.09}}')
  // None of these frames yields a point, so the place from the good frame before them has to stay.
  for (const broken of ['no JSON', '{}', '{"data":{"x_point":"","y_point":null}}']) events().message(broken)
  expect(position.place.value).toEqual({ latitude: 30.18, longitude: 120.09 })

  events().close(1006)
  expect(position.connected.value).toBe(false)
  await vi.advanceTimersByTimeAsync(3000)
  expect(openSocket).toHaveBeenCalledTimes(2)

  page.unmount()
  // A close that is reported after unmounting must not bring a third connection.
  events().close(1000)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(openSocket).toHaveBeenCalledTimes(2)
  expect(close).toHaveBeenCalledOnce()
})
