import { beforeEach, expect, test, vi } from 'vitest'
import { get } from '@/utils/request'
import { recordingsOf, watchRecording } from './recordings'

vi.mock('@/utils/request', async (original) => {
  const get = vi.fn()
  return { ...(await original<object>()), get, read: { get } }
})

const camera = { channelId: 'c', deviceId: 'd' }
const recording = { camera, startTime: '2026-05-01 08:00:00', endTime: '2026-05-01 09:00:00', listed: 'day' }
const started = { code: 200, msg: '', data: { ssrc: '1' }, stream: 'own', fmp4: '/live.mp4' }

/** The calls that went out, without their server. */
let sent: string[]
const answer = (reply: object) =>
  vi.mocked(get).mockImplementation((url) => {
    sent.push(url.replace(/^.*?\/api\//, ''))
    return Promise.resolve(reply as never)
  })
beforeEach(() => void (sent = []))

const settled = () => new Promise((resolve) => setTimeout(resolve))

test.each([
  ['the beginning', '08:00:00.000', []],
  ['a moment in it', '08:01:30.900', ['playback/seek/own/90']],
])('%s plays, and the stop names its own stream', async (_name, time, seeks) => {
  answer(started)
  const { started: address, leave } = watchRecording(recording, new Date(`2026-05-01T${time}`).getTime())
  expect(await address).toBe('/live.mp4')
  leave()
  leave()
  await settled()
  expect(sent).toEqual(['playback/start/d/c', ...seeks, 'playback/stop/d/c/own'])
})

test.each([
  ['refused', { code: 500, msg: '设备离线' }, '设备离线'],
  ['refused without a word', { code: 500 }, '获取播放地址失败！'],
  ['empty', { code: 200, data: {} }, '暂无回放记录'],
])('a start that is %s says so, and stops what may run all the same', async (_name, reply, reason) => {
  answer(reply)
  const { started: address, leave } = watchRecording(recording)
  await expect(address).rejects.toBe(reason)
  leave()
  await settled()
  expect(sent.at(-1)).toBe('playback/stop/d/c/day')
})

const records = [{ startTime: recording.startTime, endTime: recording.endTime }]

test.each([
  ['below `data`', { code: 200, data: { recordList: records }, stream: 'day' }],
  ['beside it', { recordList: records, stream: 'day' }],
])("a day's recordings may lie %s", async (_name, reply) => {
  answer(reply)
  expect(await recordingsOf(camera, '2026-05-01')).toEqual([recording])
})

test('a recording without its times is left out, since nothing can place or start it', async () => {
  const { startTime, endTime } = recording
  const recordList = [
    {},
    { startTime },
    { startTime: null, endTime },
    { startTime: '-', endTime },
    ...records,
  ]
  answer({ code: 200, data: { recordList }, stream: 'day' })
  expect(await recordingsOf(camera, '2026-05-01')).toEqual([recording])
})

test('a refused list is no day without recordings', async () => {
  answer({ code: 500, msg: '没有权限', data: null })
  await expect(recordingsOf(camera, '2026-05-01')).rejects.toBe('没有权限')
})
