import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { globalData } from '@/globalData'
import { back, openPaths, relaunch } from '@/platform/pages'
import { topPage, useTable } from '@/platform/pages/stack'
import { openArrived, openTapped } from './push'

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
  void openTapped('/task?id=1')
  void openTapped('/alarm')
  expect(openPaths()).toEqual(['work', 'task'])
  await stands(true)
  void openTapped('/alarm')
  expect(openPaths()).toEqual(['work', 'task', 'alarm'])
})

test('after an arrival has opened a page, notices open none for ten seconds', async () => {
  void openArrived('/task')
  await stands(true)
  await vi.advanceTimersByTimeAsync(9_999)
  void openArrived('/alarm')
  void openTapped('/alarm')
  expect(openPaths()).toEqual(['work', 'task'])
  await vi.advanceTimersByTimeAsync(1)
  void openArrived('/alarm')
  expect(openPaths()).toEqual(['work', 'task', 'alarm'])
})

test.each([
  ['it is on the screen already', '/work', () => {}],
  ['there is no such page', '/nowhere', () => {}],
  ['its code does not load', '/task', () => stands(false)],
  ['somebody closes it before it stands', '/task', () => back()],
])('a page that cannot open keeps no other notice away: %s', async (_why, page, then) => {
  for (const notice of [openTapped, openArrived]) {
    void notice(page)
    await then()
    await vi.advanceTimersByTimeAsync(0)
    expect(globalData.noClick).toBe(true)
    relaunch('/work')
  }
})
