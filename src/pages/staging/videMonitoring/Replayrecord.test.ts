/*
 * Plays two recordings with a gap between them through a mocked player and checks which recording
 * is asked for next, and from which moment. The streams fail at once, so a tap on the button
 * starts another; the time and ended events are emitted by hand.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import TimeLine from '@/areas/video/TimeLine/index.vue'
import StreamVideo from '@/components/video/StreamVideo/index.vue'
import { inPage } from '@/platform/pages/testPage'
import Replayrecord from './Replayrecord.vue'

const day = (time: string) => `2027-01-01 ${time}`
const [first, second] = [
  { startTime: day('08:00:00'), endTime: day('08:30:00') },
  { startTime: day('09:00:00'), endTime: day('09:30:00') },
]
/** Each stream breaks at once, and waits for a tap. */
const watchRecording = vi.hoisted(() => vi.fn(() => ({ started: Promise.reject('视频已中断'), leave() {} })))
vi.mock('@/services/video/recordings', () => ({ recordingsOf: async () => [first, second], watchRecording }))

test('a recording goes on where the needle stands, and after its end with the next one', async () => {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  )
  const { global } = inPage({ channelId: '1', deviceId: '2' })
  const shown = mount(Replayrecord, { global })
  await flushPromises()
  const video = shown.findComponent(StreamVideo)
  const played = () => {
    // The moment is in milliseconds and is read back as local time, just as `day` wrote it.
    const [recording, moment] = watchRecording.mock.lastCall as unknown as [object, number]
    return [recording, new Date(moment).toTimeString().slice(0, 8)]
  }
  // Reports what the stream did, then taps: the returned pair is what the page asks for because of
  // it.
  const tapAfter = async (event: 'time' | 'ended', seconds?: number) => {
    video.vm.$emit(event, seconds)
    await video.get('button').trigger('click')
    await flushPromises()
    return played()
  }
  expect(played()).toEqual([first, '08:00:00'])
  const choose = (time: string) => {
    shown.findComponent(TimeLine).vm.$emit('choose', new Date(day(time)).getTime())
    return flushPromises()
  }
  await choose('08:10:00')
  expect(played()).toEqual([first, '08:10:00'])

  // Seconds count from where the stream began: 08:10:00 and 90 make 08:11:30. The next stream
  // begins there, so 5 more make 08:11:35.
  expect(await tapAfter('time', 90)).toEqual([first, '08:11:30'])
  expect(await tapAfter('time', 5)).toEqual([first, '08:11:35'])
  // Seven seconds on, at 08:11:42, the recording has 18 minutes left, so an end here is a broken
  // stream and not the end of the recording.
  video.vm.$emit('time', 7)
  expect(await tapAfter('ended'), 'the stream broke off').toEqual([first, '08:11:42'])

  // 08:29:50 and 8 seconds make 08:29:58, close enough to the end at 08:30:00 to count as
  // finished, so the gap is skipped.
  await choose('08:29:50')
  video.vm.$emit('time', 8)
  expect(await tapAfter('ended')).toEqual([second, '09:00:00'])
  // This stream ended without having played, so the same start is asked for again.
  expect(await tapAfter('ended')).toEqual([second, '09:00:00'])
  vi.unstubAllGlobals()
})
