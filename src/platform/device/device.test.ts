/*
 * Runs the device services against a simulated browser: spies stand in for windows, links, the
 * file chooser and notifications, and the tests read which of them were used. The choosers work
 * through `chooser`, which decides what happens when the page clicks its file input, and `give`,
 * which delivers files to it. Spies are restored after each test, but stubbed globals and fake
 * timers are not, so tests that use them put them back themselves.
 */
import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as feedback from '../feedback'
import { offers } from '../offers'
import { keepFile } from '../files'
import {
  chooseFiles,
  choosePictures,
  dial,
  openAddress,
  openDocument,
  pushArrived,
  receivePush,
} from './index'

/** The names of pictures with more pixels than a phone has memory for. */
const huge = ['plan.png']
// An object URL is just the file's name here, so the `src` setter can tell by it how big the
// picture should be. `onload` follows in a microtask, after the caller has finished its current
// step.
beforeEach(() => {
  offers.value = []
  vi.spyOn(URL, 'createObjectURL').mockImplementation((file) => (file as File).name)
  vi.spyOn(Image.prototype, 'src', 'set').mockImplementation(function (this: HTMLImageElement, name) {
    const side = huge.includes(name) ? 23_000 : 200
    vi.spyOn(this, 'naturalWidth', 'get').mockReturnValue(side)
    vi.spyOn(this, 'naturalHeight', 'get').mockReturnValue(side)
    queueMicrotask(() => this.onload?.(new Event('load')))
  })
})
afterEach(() => vi.restoreAllMocks())

test.each([
  ['https://example.com/a', true],
  ['javascript:alert(1)', false],
  ['data:text/html,x', false],
  ['//example.com', false],
])('the address %s opens: %s', (address, opens) => {
  // `window.open` gives null even for the good address, so `openAddress` must answer true without
  // relying on the window it gets.
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  expect([openAddress(address), open.mock.calls.length > 0]).toEqual([opens, opens])
})

test.each([
  ['text/plain;charset=utf-8', true],
  ['video/mp4', true],
  ['text/html', false],
  ['text/plain+xml', false],
  ['video/x+xml', false],
])('a file of type %s opens beside the app: %s', async (type, opens) => {
  // A truthy result counts as an opened window, so `openDocument` stops there. Refused types go on
  // to the download link, whose click is silenced below.
  const open = vi.spyOn(window, 'open').mockReturnValue(window)
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {})
  await openDocument(await keepFile(new File(['<script>'], 'a', { type })))
  expect(open.mock.calls.length > 0).toBe(opens)
})

test('a number is dialled without what people write between', () => {
  const href = vi.spyOn(location, 'href', 'set').mockImplementation(() => {})
  dial('+86 154-0000 0001')
  // Text without a number must not start a call, so one address is expected for two attempts.
  dial('暂无')
  expect(href.mock.calls).toEqual([['tel:%2B8615400000001']])
})

/** The phone's chooser, as the person leaves it. */
function chooser(leave: (input: HTMLInputElement) => void) {
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    leave(this)
  })
}

function give(input: HTMLInputElement, ...names: string[]) {
  // An input's `files` can't be set to a plain array, so the property is defined over it. Each
  // file holds one character, hence the size of 1 expected later.
  Object.defineProperty(input, 'files', { value: names.map((name) => new File(['x'], name)) })
  input.dispatchEvent(new Event('change'))
}

const choosing = (...names: string[]) => chooser((input) => give(input, ...names))

test('photos that nobody could look at are not taken, and the others are', async () => {
  // Each bad picture gets its own message, in the order chosen, and doesn't stop the rest: the
  // HEIC can't be decoded, and plan.png measures 23,000 pixels a side.
  choosing('a.HEIC', 'b.jpg', 'plan.png')
  vi.stubGlobal('createImageBitmap', () => Promise.reject(new Error('unknown format')))
  const said = vi.spyOn(feedback, 'toast').mockImplementation(() => {})
  const chosen = await choosePictures({ from: 'album', count: 9 })
  vi.unstubAllGlobals()
  expect(chosen.map(({ name }) => name)).toEqual(['b.jpg'])
  expect(said.mock.calls).toEqual([['暂时不支持heic格式的图片'], ['这张图片太大，请换一张']])
})

test('chosen files become local paths, as many as wanted', async () => {
  choosing('a.pdf', 'b.pdf', 'c.pdf')
  // Three files arrive although two are wanted; the first two are kept, in their order.
  const chosen = await chooseFiles({ count: 2 })
  expect(chosen).toEqual([
    { path: expect.stringMatching(/^_doc\/.*\.pdf$/), name: 'a.pdf', size: 1, type: '' },
    { path: expect.stringMatching(/^_doc\/.*\.pdf$/), name: 'b.pdf', size: 1, type: '' },
  ])
})

test.each([
  ['says so', (input: HTMLInputElement) => input.dispatchEvent(new Event('cancel'))],
  ['lets the person tap on', () => setTimeout(() => dispatchEvent(new Event('pointerdown')))],
])('a chooser that was left without a choice and %s gives none', async (_case, leave) => {
  // The clock must be faked before the chooser opens, so that its timers and the simulated tap run
  // at once instead of in real time.
  vi.useFakeTimers()
  chooser(leave)
  const chosen = choosePictures({ from: 'album' })
  await vi.runAllTimersAsync()
  vi.useRealTimers()
  expect(await chosen).toEqual([])
  // The input must also leave the document when nothing was chosen, or one would pile up with each
  // attempt.
  expect(document.querySelector('input')).toBeNull()
})

test('a photo that comes after the first tap on the page is taken', async () => {
  // The tap comes at 0 ms and the photo at 1000 ms, so a tap alone must not end the choice within
  // that second.
  chooser((input) => {
    setTimeout(() => dispatchEvent(new Event('pointerdown')))
    setTimeout(() => give(input, 'a.jpg'), 1000)
  })
  vi.useFakeTimers()
  const chosen = choosePictures({ from: 'camera' })
  await vi.runAllTimersAsync()
  vi.useRealTimers()
  expect(await chosen).toMatchObject([{ name: 'a.jpg' }])
})

const push = { title: '1号塔吊', text: '超载', target: '/alarm' }

test('a push opens its page while the app is open', () => {
  const seen = vi.fn()
  const stop = pushArrived.on(seen)
  receivePush(push)
  // Unsubscribing keeps `seen` from hearing pushes that other tests send.
  stop()
  expect(seen).toHaveBeenCalledExactlyOnceWith(push)
})

test.each([
  ['on the phone', () => Promise.resolve(), []],
  [
    'in the app, where the phone may not show it',
    () => Promise.reject(new TypeError('not allowed')),
    ['/alarm'],
  ],
])('a push that comes while the app is away waits %s', async (_where, show, inApp) => {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  const showNotification = vi.fn(show)
  vi.stubGlobal('navigator', { serviceWorker: { getRegistration: async () => ({ showNotification }) } })
  receivePush(push)
  // `receivePush` is not awaited, and it looks up the registration asynchronously. The stubbed
  // navigator must therefore stay until this flush is over.
  await flushPromises()
  vi.unstubAllGlobals()
  expect(showNotification.mock.lastCall).toMatchObject(['1号塔吊', { body: '超载', data: '/alarm' }])
  // A shown notification leaves no offer in the app; a rejected one leaves the push's target there
  // instead.
  expect(offers.value.map(({ page }) => page)).toEqual(inApp)
})
