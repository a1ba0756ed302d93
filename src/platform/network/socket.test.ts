import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { connectAgain, openSocket } from './index'
import { setHidden, testSockets, type TestSocket } from './testSockets'

let sockets: TestSocket[]
beforeEach(() => {
  vi.useFakeTimers()
  sockets = testSockets()
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

function setOnline(now: boolean) {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(now)
  window.dispatchEvent(new Event(now ? 'online' : 'offline'))
}
function away(seconds: number) {
  setHidden(true)
  vi.advanceTimersByTime(seconds * 1000)
  setHidden(false)
}

test('a connection that fell silent is opened anew at once when the phone may have cut it', () => {
  const connect = () => {
    openSocket('ws://site', { message: () => {}, close: () => connectAgain(connect) })
    // Nobody answers any more, not even to its end.
    sockets.at(-1)!.close = () => {}
  }
  connect()
  const opened = [() => away(10), () => away(31), () => (setOnline(false), setOnline(true))].map(
    (happens) => {
      happens()
      return sockets.length
    },
  )
  expect(opened).toEqual([1, 2, 3])
})

test('a lost connection comes back after a pause, or when the app does, and once', () => {
  const connect = vi.fn()
  connectAgain(connect)
  vi.advanceTimersByTime(2900)
  expect(connect).not.toHaveBeenCalled()
  away(0)
  vi.advanceTimersByTime(10_000)
  expect(connect).toHaveBeenCalledOnce()

  connectAgain(connect)()
  away(40)
  expect(connect).toHaveBeenCalledOnce()
})
