import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { globalData } from '@/globalData'
import * as feedback from '@/platform/feedback'
import { follow, offerNotice, offers } from '@/platform/offers'
import { back, openPaths, push, relaunch } from '@/platform/pages'
import { topPage, useTable } from '@/platform/pages/stack'
import { openArrived, openTapped } from './push'

const arrive = (page: string) => openArrived({ title: '1号塔吊', text: '超载', target: page })

beforeEach(() => {
  vi.useFakeTimers()
  offers.value = []
  useTable([
    ...['work', 'task', 'alarm'].map((path) => ({ path, meta: {} })),
    { path: 'news', meta: { isTabBar: true } },
  ])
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
  void arrive('/task')
  await stands(true)
  await vi.advanceTimersByTimeAsync(9_999)
  void arrive('/alarm')
  void openTapped('/alarm')
  expect(openPaths()).toEqual(['work', 'task'])
  await vi.advanceTimersByTimeAsync(1)
  void arrive('/alarm')
  expect(openPaths()).toEqual(['work', 'task', 'alarm'])
})

test.each([
  ['it is on the screen already', '/work', () => {}],
  ['there is no such page', '/nowhere', () => {}],
  ['its code does not load', '/task', () => stands(false)],
  ['somebody closes it before it stands', '/task', () => back()],
])('a page that cannot open keeps no other notice away: %s', async (_why, page, then) => {
  for (const notice of [openTapped, arrive]) {
    void notice(page)
    await then()
    await vi.advanceTimersByTimeAsync(0)
    expect(globalData.noClick).toBe(true)
    relaunch('/work')
  }
})

test.each(['/alarm', '/news'])('a notice of %s waits at the top while a form is filled in', async (page) => {
  push('/task')
  let isFilled = false
  topPage()!.filled.add(() => isFilled)
  isFilled = true
  void arrive(page)
  expect(openPaths()).toEqual(['work', 'task'])
  expect(offers.value).toEqual([{ title: '1号塔吊', text: '超载', page }])
  relaunch(page)
  await vi.advanceTimersByTimeAsync(0)
  expect(offers.value).toEqual([])
})

test('whoever is where a notice leads gets none, however the page was opened', async () => {
  const notice = { text: '资料放在项目部了。', page: '/task?id=1&name=%E6%9E%97', of: { id: '1' } }
  offerNotice(notice)
  push('/task?id=2')
  await vi.advanceTimersByTimeAsync(0)
  expect(offers.value).toEqual([notice])
  push('/task?id=1')
  await vi.advanceTimersByTimeAsync(0)
  offerNotice(notice)
  expect(offers.value).toEqual([])
})

test('whoever follows a notice is asked before their form closes', async () => {
  push('/task')
  topPage()!.filled.add(() => true)
  const mayLeave = vi.spyOn(feedback, 'mayLeave').mockResolvedValueOnce(false).mockResolvedValueOnce(true)
  await follow('/news')
  expect(openPaths()).toEqual(['work', 'task'])
  await follow('/news')
  expect(openPaths()).toEqual(['news'])
  expect(mayLeave).toHaveBeenCalledTimes(2)
  push('/task')
  topPage()!.filled.add(() => true)
  await follow('/alarm')
  expect(openPaths()).toEqual(['news', 'task', 'alarm'])
})
