import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { noticeStillness } from './stillness'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A picture with the phone's own buttons that has played, was paused at a height of the screen, and is back in sight. */
function pausedAt(top: number) {
  const place = { top, bottom: top + 200 }
  const play = vi.fn(async () => {})
  const still = vi.fn()
  const video = { currentTime: 3, paused: true, controls: true, played: { length: 1 }, play }
  const element = { ...video, getBoundingClientRect: () => place } as unknown as HTMLVideoElement
  const end = noticeStillness(element, still, () => {})
  vi.advanceTimersByTime(1000)
  Object.assign(place, { top: 0, bottom: 200 })
  play.mockClear()
  vi.advanceTimersByTime(5000)
  end()
  return { play, still }
}

test('what the phone paused out of sight plays on, and what somebody paused rests', () => {
  expect(pausedAt(-500).play).toHaveBeenCalled()
  const { play, still } = pausedAt(100)
  expect(play).not.toHaveBeenCalled()
  expect(still).not.toHaveBeenCalled()
})
