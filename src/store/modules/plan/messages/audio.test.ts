import { expect, test, vi } from 'vitest'
import { state } from '../state'
import { leavePerson } from '../users/person'
import { audioPlay } from './audio'

test('a voice message falls silent when the login ends', () => {
  const player = { play: () => Promise.resolve(), pause: vi.fn() }
  vi.stubGlobal('Audio', function () {
    return player
  })
  audioPlay('https://files.example/a.mp3')
  expect(state.audioPlaying).toBe('https://files.example/a.mp3')
  leavePerson()
  expect([state.audioPlaying, player.pause.mock.calls.length]).toEqual([null, 1])
  vi.unstubAllGlobals()
})
