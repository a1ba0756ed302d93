import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { NoReply } from '@/platform/network'
import { turning } from './turning'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A gateway that answers each order after so many milliseconds. */
function camera(delay = 10) {
  const sent: string[] = []
  const send = (command: string) => {
    sent.push(command)
    return new Promise((answer) => setTimeout(answer, delay))
  }
  return { sent, ...turning(send) }
}

test('a direction that follows too soon only stops', async () => {
  const { sent, hold, release } = camera()
  for (const [command, pause] of [
    ['up', 500],
    ['left', 500],
    ['left', 0],
  ] as const) {
    hold(command)
    await vi.advanceTimersByTimeAsync(50)
    release()
    await vi.advanceTimersByTimeAsync(pause)
  }
  expect(sent).toEqual(['up', 'stop', 'stop', 'left', 'stop'])
})

test('a stop that may have overtaken its order goes out again', async () => {
  const { sent, hold, release } = camera(1500)
  hold('zoomin')
  release()
  expect(sent).toEqual(['zoomin', 'stop'])
  await vi.advanceTimersByTimeAsync(9000)
  expect(sent).toEqual(['zoomin', 'stop', 'stop'])
})

test('but not into the next order', async () => {
  const { sent, hold, release, leave } = camera(1500)
  hold('zoomin')
  release()
  await vi.advanceTimersByTimeAsync(1000)
  hold('zoomout')
  await vi.advanceTimersByTimeAsync(3000)
  expect(sent).toEqual(['zoomin', 'stop', 'zoomout'])
  leave()
  leave()
  expect(sent.slice(3)).toEqual(['stop'])
})

test('a slow answer ends the stops, whichever of them it is for', async () => {
  const { sent, hold, release } = camera(5000)
  hold('zoomin')
  await vi.advanceTimersByTimeAsync(5000)
  release()
  await vi.advanceTimersByTimeAsync(90_000)
  expect(sent).toEqual(['zoomin', 'stop', 'stop'])
})

test.each([
  ['no answer comes', () => new Promise<void>(() => {})],
  ['there is no network', () => Promise.reject(new NoReply('unreachable'))],
])('a stop is repeated while %s, until one is answered or a button is held again', async (_why, lost) => {
  const send = vi.fn((_command: string): Promise<unknown> => Promise.resolve())
  const { hold, release } = turning(send)
  hold('zoomin')
  await vi.advanceTimersByTimeAsync(10)
  send.mockImplementation(lost)
  release()
  await vi.advanceTimersByTimeAsync(7000)
  expect(send).toHaveBeenCalledTimes(4)
  send.mockRejectedValueOnce('设备离线')
  await vi.advanceTimersByTimeAsync(90_000)
  expect(send).toHaveBeenCalledTimes(5)

  release()
  await vi.advanceTimersByTimeAsync(600_000)
  expect(send).toHaveBeenCalledTimes(11)

  release()
  hold('zoomout')
  await vi.advanceTimersByTimeAsync(9000)
  expect(send.mock.lastCall).toEqual(['zoomout'])
})
