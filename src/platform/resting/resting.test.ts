import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { h, nextTick, withDirectives } from 'vue'

const [drawing, photo, own] = ['/sample/a.svg', '/sample/photo', '/static/img/toux.png']
const blank = '/static/img/resting.svg'

/** They choose the first entry of the sheet. */
vi.mock('../feedback', () => ({ actionSheet: async () => 0 }))

/** What the phone keeps. */
const files = new Map<string, Int32Array>()
const folder = {
  values: () => [...files.keys()].map((name) => ({ name, ...fileOf(name) })),
  getFileHandle: async (name: string) => fileOf(name),
  removeEntry: async (name: string) => files.delete(name),
}
const fileOf = (name: string) => ({
  getFile: async () => ({ arrayBuffer: async () => files.get(name)?.slice().buffer }),
  createSyncAccessHandle: async () => ({
    write(names: Int32Array) {
      if (isFull) throw new DOMException('', 'QuotaExceededError')
      files.set(name, names)
    },
  }),
})

/** A full phone has no room for another file. */
let isFull = false

type Hear = (message: { data: unknown }) => void
let toPage: Hear
let hangs = false

class Thread {
  set onmessage(hear: Hear) {
    toPage = hear
  }
  postMessage(data: unknown) {
    ;(globalThis.onmessage as unknown as Hear)({ data: structuredClone(data) })
  }
}

/** Starts the app. The one before it just ends, as a phone ends it. */
async function start() {
  vi.clearAllTimers()
  vi.resetModules()
  hangs = false
  const { useResting } = await import('.')
  const { vPicture } = await import('./picture')
  const Text = {
    setup() {
      const { rests, wake } = useResting(() => '<p style="color: red">红</p>')
      return () => h('p', { onClick: wake }, rests.value === false ? 'shown' : 'bare')
    },
  }
  const picture = (address: string) => withDirectives(h('img'), [[vPicture, address]])
  const page = mount({ render: () => [...[drawing, photo, own].map(picture), h(Text)] })
  const seen = () => [...page.findAll('img').map((one) => one.attributes('src')), page.get('p').text()]
  expect(seen()).toEqual([undefined, undefined, own, 'bare'])

  await import('./watchman')
  await vi.advanceTimersByTimeAsync(100)
  await nextTick()
  return { page, seen }
}

enableAutoUnmount(afterEach)
beforeEach(() => {
  vi.useFakeTimers()
  files.clear()
  isFull = false
  vi.stubGlobal('Worker', Thread)
  vi.stubGlobal('postMessage', (data: unknown) => hangs || toPage({ data }))
  vi.stubGlobal('onmessage', undefined)
  vi.stubGlobal('fetch', async (address: string) => ({
    headers: new Headers({ 'content-type': address === photo ? 'image/jpeg' : 'image/svg+xml' }),
  }))
  const storage = { getDirectory: async () => ({ getDirectoryHandle: async () => folder }) }
  Object.defineProperty(navigator, 'storage', { configurable: true, value: storage })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test('what was there when the app hung rests at each start, until a tap; photos never do', async () => {
  expect((await start()).seen()).toEqual([drawing, photo, own, 'shown'])
  hangs = true
  await vi.advanceTimersByTimeAsync(10_000)
  await start()
  const third = await start()
  expect(third.seen()).toEqual([blank, photo, own, 'bare'])
  await third.page.get('p').trigger('click')
  expect(third.seen()).toEqual([blank, photo, own, 'shown'])
  expect((await start()).seen()).toEqual([blank, photo, own, 'shown'])
})

test('what hung goes on resting when the phone is full', async () => {
  await start()
  hangs = true
  await vi.advanceTimersByTimeAsync(10_000)
  isFull = true
  for (const _ of [1, 2]) expect((await start()).seen()).toEqual([blank, photo, own, 'bare'])
})

test.each([
  ['ended while it worked', 0],
  ['came back after a while', 30_000],
])('nothing rests after an app that %s', async (_which, time) => {
  await start()
  await vi.advanceTimersByTimeAsync(60_000)
  hangs = true
  await vi.advanceTimersByTimeAsync(time)
  hangs = false
  if (time) await vi.advanceTimersByTimeAsync(2000)
  expect((await start()).seen()).toEqual([drawing, photo, own, 'shown'])
})

test('a photo with more pixels than a phone has memory for rests at each start, until a tap', async () => {
  for (const side of ['naturalWidth', 'naturalHeight'] as const)
    vi.spyOn(HTMLImageElement.prototype, side, 'get').mockImplementation(function (this: HTMLImageElement) {
      return this.src.endsWith(photo) ? 23_000 : 200
    })
  await start()
  const { page, seen } = await start()
  expect(seen()).toEqual([drawing, blank, own, 'shown'])
  await page.findAll('img')[1]!.trigger('click')
  await vi.advanceTimersByTimeAsync(100)
  expect(seen()).toEqual([drawing, photo, own, 'shown'])
})
