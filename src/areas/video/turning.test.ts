import { afterEach, beforeEach, expect, test, vi } from 'vitest'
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
  const { sent, hold, release } = camera(3000)
  hold('zoomin')
  release()
  expect(sent).toEqual(['zoomin', 'stop'])
  await vi.advanceTimersByTimeAsync(3000)
  expect(sent).toEqual(['zoomin', 'stop', 'stop'])
})

test('but not into the next order', async () => {
  const { sent, hold, release, leave } = camera(3000)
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
