import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { globalData } from '@/globalData'
import { back, openPaths, relaunch } from '@/platform/pages'
import { topPage, useTable } from '@/platform/pages/stack'
import { noticeArrived, noticeTapped } from './push'

beforeEach(() => {
  vi.useFakeTimers()
  useTable(['work', 'task', 'alarm'].map((path) => ({ path, meta: {} })))
  relaunch('/work')
  globalData.noClick = true
})
afterEach(() => vi.useRealTimers())

const stands = async (shown: boolean) => {
  topPage()?.settle(shown)
  await vi.advanceTimersByTimeAsync(0)
}

test('a tap opens its page, and further taps wait until that stands', async () => {
  void noticeTapped('/task?id=1')
  void noticeTapped('/alarm')
  expect(openPaths()).toEqual(['work', 'task'])
  await stands(true)
  void noticeTapped('/alarm')
  expect(openPaths()).toEqual(['work', 'task', 'alarm'])
})

test('after an arrival has opened a page, notices open none for ten seconds', async () => {
  void noticeArrived('/task')
  await stands(true)
  await vi.advanceTimersByTimeAsync(9_999)
  void noticeArrived('/alarm')
  void noticeTapped('/alarm')
  expect(openPaths()).toEqual(['work', 'task'])
  await vi.advanceTimersByTimeAsync(1)
  void noticeArrived('/alarm')
  expect(openPaths()).toEqual(['work', 'task', 'alarm'])
})

test.each([
  ['it is on the screen already', '/work', () => {}],
  ['there is no such page', '/nowhere', () => {}],
  ['its code does not load', '/task', () => stands(false)],
  ['somebody closes it before it stands', '/task', () => back()],
])('a page that cannot open keeps no other notice away: %s', async (_why, page, then) => {
  for (const notice of [noticeTapped, noticeArrived]) {
    void notice(page)
    await then()
    await vi.advanceTimersByTimeAsync(0)
    expect(globalData.noClick).toBe(true)
    relaunch('/work')
  }
})
