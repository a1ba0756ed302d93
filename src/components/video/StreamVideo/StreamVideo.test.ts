import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { foreground, pageKey } from '@/platform/pages'
import { OpenPage } from '@/platform/pages/page'
import { wayTo, type Way } from '../FlvPlayer/way'
import StreamVideo from './index.vue'

vi.mock('../FlvPlayer/way')

/** What happened at the gateway and in the player, in its order. */
let log: string[]
let fail: (reason: string) => void
let page: OpenPage
let answers: { resolve: (url: string) => void; reject: (reason: unknown) => void }[]

const way: Way = (_video, { url }, failed) => {
  log.push(`play ${url}`)
  fail = failed
  return () => log.push(`close ${url}`)
}

beforeEach(() => {
  log = []
  answers = []
  page = new OpenPage({ path: 'cameras', meta: {} }, '')
  vi.mocked(wayTo).mockResolvedValue(way)
})

function show(props: object = {}) {
  let starts = 0
  const open = () => {
    const own = ++starts
    log.push(`start ${own}`)
    const started = new Promise<string>((resolve, reject) => answers.push({ resolve, reject }))
    return { started, leave: () => log.push(`leave ${own}`) }
  }
  return mount(StreamVideo, { props: { open, ...props }, global: { provide: { [pageKey as symbol]: page } } })
}

async function answer(url: string) {
  answers.shift()?.resolve(url)
  await flushPromises()
}

test('what breaks off says so, and plays again with a new start', async () => {
  const video = show()
  await answer('a')
  fail('视频已中断')
  fail('视频已中断')
  await flushPromises()
  expect(video.emitted('error')).toEqual([['视频已中断']])
  expect(video.get('[role=alert]').text()).toBe('视频已中断')
  await video.get('button').trigger('click')
  await answer('b')
  expect(log).toEqual(['start 1', 'play a', 'close a', 'leave 1', 'start 2', 'play b'])
})

test('what breaks in a dead spot plays again once the network is back', async () => {
  const network = vi.spyOn(navigator, 'onLine', 'get')
  show()
  await answer('a')
  for (const on of [false, true]) {
    if (!on) fail('视频已中断')
    network.mockReturnValue(on)
    window.dispatchEvent(new Event(on ? 'online' : 'offline'))
    await flushPromises()
  }
  await answer('b')
  expect(log).toEqual(['start 1', 'play a', 'close a', 'leave 1', 'start 2', 'play b'])
})

test('a page that is left lets go of the stream and offers it when it shows again', async () => {
  const video = show()
  await answer('a')
  page.tell('hide')
  await flushPromises()
  expect(log).toEqual(['start 1', 'play a', 'leave 1', 'close a'])
  expect(video.get('button').text()).toBe('点击播放')
})

test('a view that stays goes on below another page, but not while the app is in the background', async () => {
  show({ stays: true })
  await answer('a')
  page.tell('hide')
  await flushPromises()
  expect(log).toEqual(['start 1', 'play a'])

  foreground.emit(false)
  await flushPromises()
  expect(log.splice(0)).toEqual(['start 1', 'play a', 'leave 1', 'close a'])
  foreground.emit(true)
  await answer('b')
  expect(log).toEqual(['start 2', 'play b'])
})

test('the latest choice plays, whichever start answers first', async () => {
  const video = show({ of: 1 })
  await video.setProps({ of: 2 })
  const [first] = answers.splice(0, 1)
  await answer('second')
  first?.resolve('first')
  await flushPromises()
  expect(log).toEqual(['start 1', 'leave 1', 'start 2', 'play second'])
})

test('a player that is gone before its way has loaded never plays', async () => {
  let load = (_way: Way) => {}
  vi.mocked(wayTo).mockReturnValue(new Promise((resolve) => (load = resolve)))
  const video = show()
  await answer('a')
  video.unmount()
  load(way)
  await flushPromises()
  expect(log).toEqual(['start 1', 'leave 1'])
})

test('a picture that is not there yet cannot be taken, and says so', async () => {
  const video = show()
  const take = () => (video.vm as unknown as { screenshot(): void }).screenshot()
  take()
  await answer('a')
  take()
  expect(video.emitted('screenshot')).toEqual([[{ error: '视频未就绪' }], [{ error: '视频未就绪' }]])
})

test('a phone that plays nothing by itself is asked again within a tap', async () => {
  vi.useFakeTimers()
  const refusal = new DOMException('', 'NotAllowedError')
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockRejectedValue(refusal)
  const video = show()
  await answer('a')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(video.get('button').text()).toBe('点击播放')
  play.mockReset().mockResolvedValue()
  await video.get('button').trigger('click')
  expect(play).toHaveBeenCalledTimes(1)
  await video.get('video').trigger('playing')
  expect(video.find('button').exists()).toBe(false)
  expect(log).toEqual(['start 1', 'play a'])
  vi.useRealTimers()
})
