/*
 * Checks the helpers through the index, so its re-exports are covered too. Most cases are tables
 * of input and expected output. The download test instead counts requests and loading notices, and
 * the timing test drives a fake clock and records when the wrapped function ran.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { watch } from 'vue'
import { notice } from '@/platform/feedback/notice'
import * as publicFc from './index'

// The ending is whatever follows the last dot. Without a dot that is the whole name, so 'wav' is a
// sound file, while 'name.' has an empty ending and gives false.
test.each([
  ['验收.WMV', 'video'],
  ['a.b.jpeg', 'image'],
  ['wav', 'radio'],
  ['README', 'other'],
  ['name.', false],
  [undefined, false],
])('the kind of %s is %s', (name, kind) => expect(publicFc.getFileType(name)).toBe(kind))

// 10001000 is first written 一千零零零万一千零零零; runs of 零 shrink to one, 零万 becomes 万 and the last 零
// goes. Eleven digits exceed the ten places and give an empty text.
test.each([
  ['10', '十'],
  ['15', '十五'],
  ['105', '一百零五'],
  ['110', '一百一十'],
  ['0', ''],
  ['3.14', '三'],
  ['1,234', '一千二百三十四'],
  ['10001000', '一千万一千'],
  ['100001000', '一亿零一千'],
  ['100010000', '一亿零一万'],
  ['1000000001', '十亿零一'],
  ['2000000000', '二十亿'],
  ['12345678901', ''],
  ['塔吊', undefined],
])('%s in Chinese numerals is %s', (number, text) => expect(publicFc.ArabiSimplified(number)).toBe(text))

test.each([
  ['ymd', true, '2027/01/02'],
  ['hmmss', false, '8:5:0'],
  ['mm', true, '05'],
  [undefined, true, '2027/01/02 08:05:00'],
] as const)('the part %s of a date', (part, pad, text) => {
  expect(publicFc.getNewDate(part, pad, new Date(2027, 0, 2, 8, 5))).toBe(text)
})

test('a file is downloaded once, and one of the same name elsewhere is another', async () => {
  const asked: string[] = []
  class Request {
    upload = {}
    status = 200
    response = new Blob(['x'])
    onload?: () => void
    open = (_method: string, url: string) => asked.push(url)
    send = () => setTimeout(() => this.onload?.())
  }
  vi.stubGlobal('XMLHttpRequest', Request)
  const shown: (string | undefined)[] = []
  // Flushing synchronously records each change of the notice, even two in quick succession.
  const stop = watch(notice, (now) => shown.push(now?.text), { flush: 'sync' })
  const [a, b] = ['https://x/a/图.png', 'https://x/b/图.png']
  const first = await publicFc.plusDownload({ onlinePath: a })
  expect(await publicFc.plusDownload({ onlinePath: b })).not.toBe(first)
  expect(await publicFc.plusDownload({ onlinePath: a })).toBe(first)
  expect(first).not.toContain('http')
  expect(asked).toEqual([a, b])
  // Three calls show only two loading notices, since the third finds its file on the phone.
  expect(shown).toEqual(['加载中', undefined, '加载中', undefined])
  stop()
  vi.unstubAllGlobals()
})

// These hooks also cover the tests above. Only Date is faked here, so the real setTimeout can
// still deliver the download's reply.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

// The last two lists are the call times and the expected run times in milliseconds. Throttling
// drops a call exactly 1000 after the last run and takes one at 1001; debouncing at once needs a
// quiet second, which 2900 has after 1800.
test.each([
  ['debounce at once', publicFc.debounce, true, [0, 900, 1800, 2900], [0, 2900]],
  ['debounce at the end', publicFc.debounce, false, [0, 900, 3000], [1900, 4000]],
  ['throttle', publicFc.throttle, 1, [0, 1000, 1001], [0, 1001]],
  ['throttle at the end', publicFc.throttle, 2, [0, 500, 1001], [1000, 2001]],
] as const)('%s', (_case, wrap, mode, calls, runs) => {
  vi.useFakeTimers()
  const start = Date.now()
  const ran: number[] = []
  const run = () => ran.push(Date.now() - start)
  const wrapped = (wrap as (run: () => void, wait: number, mode: unknown) => () => void)(run, 1000, mode)
  for (const at of calls) {
    // Moves the clock to an absolute time after `start`, not by a further `at`.
    vi.advanceTimersByTime(start + at - Date.now())
    wrapped()
  }
  vi.advanceTimersByTime(5000)
  expect(ran).toEqual(runs)
})
