import { beforeEach, expect, test, vi } from 'vitest'
import { ContentList, stopPlayback } from '@/utils/api/cameras'
import { addressIn, watchLive } from './streams'

vi.mock('@/utils/api/cameras')

const sent: string[] = []
let answer: ((data: object | Error) => void)[] = []
beforeEach(() => {
  sent.length = 0
  answer = []
})
const reply = (name: string) => (channel: string) => {
  sent.push(`${name} ${channel}`)
  return new Promise<never>((resolve, reject) =>
    answer.push((data) =>
      data instanceof Error ? reject(data) : resolve({ code: 200, msg: '', data } as never),
    ),
  )
}
vi.mocked(ContentList).mockImplementation(reply('start'))
vi.mocked(stopPlayback).mockImplementation(reply('stop'))

let count = 0
const camera = () => ({ channelId: `c${++count}`, deviceId: 'd' })
const settled = () => new Promise((resolve) => setTimeout(resolve))
async function answered(data: object | Error = {}) {
  await settled()
  answer.shift()?.(data)
  await settled()
}

test('whoever leaves before the start has answered leaves no stream running', async () => {
  const one = camera()
  watchLive(one).leave()
  const two = watchLive(one)
  await settled()
  two.leave()
  await settled()
  expect(sent).toEqual([`start ${one.channelId}`])
  await answered()
  expect(sent).toEqual([`start ${one.channelId}`, `stop ${one.channelId}`])
})

test('a start that failed is stopped all the same', async () => {
  const one = camera()
  const watched = watchLive(one)
  const failure = watched.started.catch((reason: Error) => reason.message)
  await answered(new Error('没有网络'))
  expect(await failure).toBe('没有网络')
  watched.leave()
  await settled()
  expect(sent).toEqual([`start ${one.channelId}`, `stop ${one.channelId}`])
})

test('the view that a card opens keeps its stream when the card lets go', async () => {
  const one = camera()
  const card = watchLive(one)
  await answered({ ws_fmp4: 'ws://first' })
  const view = watchLive(one)
  card.leave()
  await answered({ ws_fmp4: 'ws://second' })
  expect(await view.started).toEqual({ ws_fmp4: 'ws://second' })
  view.leave()
  view.leave()
  await answered()
  expect(sent.map((call) => call.split(' ')[0])).toEqual(['start', 'start', 'stop'])
})

test('a start waits until the stop before it has been answered', async () => {
  const one = camera()
  const first = watchLive(one)
  await answered()
  first.leave()
  await settled()
  watchLive(one)
  await settled()
  expect(sent.at(-1)).toBe(`stop ${one.channelId}`)
  await answered()
  expect(sent.at(-1)).toBe(`start ${one.channelId}`)
})

test.each([
  ['ws_flv', { ws_fmp4: 'a', ws_flv: 'b', fmp4: 'c' }, 'b'],
  ['ws_flv', { ws_fmp4: 'a', fmp4: 'c' }, 'a'],
  [undefined, { ws_flv: 'b', fmp4: 'c' }, 'b'],
  [undefined, { ws_fmp4: '', fmp4: 'c' }, 'c'],
  [undefined, {}, undefined],
] as const)('with %s first, the best of %o plays', (first, urls, found) => {
  expect(addressIn(urls, first)).toBe(found)
})
