import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { globalData } from '@/globalData'
import * as feedback from '@/platform/feedback'
import { alike, follow, offerNotice, offers, putAside } from '@/platform/offers'
import { back, openPaths, push, relaunch } from '@/platform/pages'
import { topPage, useTable } from '@/platform/pages/stack'
import { openArrived, openTapped } from './push'

const notice = (target: string) => ({ title: '1号塔吊', text: '超载', target })
const arrive = (page: string) => openArrived(notice(page))
const tap = (page: string) => openTapped(notice(page))
const toDos = '/pages/PendingTasks/index'
const peace = 10_000

/** Each test has its own: what an earlier one has closed was long ago. */
let day = 0

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2027, 0, ++day) })
  vi.restoreAllMocks()
  offers.value = []
  useTable([
    ...['work', 'task', 'alarm', toDos.slice(1)].map((path) => ({ path, meta: {} })),
    { path: 'news', meta: { isTabBar: true } },
  ])
  relaunch('/work')
  vi.advanceTimersByTime(peace)
  globalData.noClick = true
})
afterEach(() => vi.useRealTimers())

const stands = async (shown: boolean) => {
  topPage()?.settle(shown)
  await vi.advanceTimersByTimeAsync(0)
}

test('a tap opens its page, and further taps wait until that stands', async () => {
  void tap('/task?id=1')
  void tap('/alarm')
  expect(openPaths()).toEqual(['work', 'task'])
  await stands(true)
  void tap('/alarm')
  expect(openPaths()).toEqual(['work', 'task', 'alarm'])
})

test('after an arrival has opened a page, notices open none until a while after it was closed', async () => {
  void arrive('/task')
  await stands(true)
  void arrive('/alarm?id=1')
  void tap('/alarm?id=2')
  await vi.advanceTimersByTimeAsync(peace)
  void arrive('/alarm?id=3')
  expect(openPaths()).toEqual(['work', 'task'])
  expect(offers.value.map(({ page }) => page)).toEqual(['/alarm?id=1', '/alarm?id=2', '/alarm?id=3'])
  offers.value = []
  back()
  await vi.advanceTimersByTimeAsync(peace - 1)
  void arrive('/alarm')
  expect(openPaths()).toEqual(['work'])
  offers.value = []
  await vi.advanceTimersByTimeAsync(1)
  void arrive('/alarm')
  expect(openPaths()).toEqual(['work', 'alarm'])
})

test('of many that arrive, the newest stands for all until somebody puts them aside or sees the list', async () => {
  const unsaved = { text: '您写的内容还没有保存', page: '/work?id=1' }
  const come = () => {
    offerNotice(unsaved)
    for (const id of [1, 2, 3]) void arrive(`/alarm?id=${id}`)
    return offers.value.at(-1)!
  }
  push('/task')
  topPage()!.filled.add(() => true)
  const newest = come()
  expect([newest.page, alike(newest).length]).toEqual(['/alarm?id=3', 3])
  putAside(newest)
  expect(offers.value).toEqual([unsaved])
  come()
  push(toDos)
  await vi.advanceTimersByTimeAsync(0)
  expect(offers.value).toEqual([unsaved])
})

test('what the assistant sends on time goes by itself, and alarms stay', async () => {
  push('/task')
  topPage()!.filled.add(() => true)
  void arrive('/alarm')
  void arrive('/pages/staging/scheduledTask/Details?data=1')
  expect(offers.value).toHaveLength(2)
  await vi.advanceTimersByTimeAsync(peace)
  expect(offers.value.map(({ page }) => page)).toEqual(['/alarm'])
})

test('who taps a notice and goes on with their form finds it in the app', async () => {
  push('/task')
  topPage()!.filled.add(() => true)
  vi.spyOn(feedback, 'mayLeave').mockResolvedValueOnce(false)
  await tap('/news')
  expect(openPaths()).toEqual(['work', 'task'])
  expect(offers.value).toEqual([{ title: '1号塔吊', text: '超载', page: '/news' }])
})

test.each([
  ['it is on the screen already', '/work', () => {}],
  ['there is no such page', '/nowhere', () => {}],
  ['its code does not load', '/task', () => stands(false)],
  ['somebody closes it before it stands', '/task', () => back()],
])('a page that cannot open keeps no other notice away: %s', async (_why, page, then) => {
  for (const comes of [tap, arrive]) {
    void comes(page)
    await then()
    await vi.advanceTimersByTimeAsync(0)
    expect(globalData.noClick).toBe(true)
    relaunch('/work')
    vi.advanceTimersByTime(peace)
  }
})

test.each(['/alarm', '/news'])('a notice of %s waits at the top while a form is filled in', async (page) => {
  push('/task')
  let isFilled = false
  topPage()!.filled.add(() => isFilled)
  isFilled = true
  void arrive(page)
  expect(openPaths()).toEqual(['work', 'task'])
  expect(offers.value).toEqual([{ title: '1号塔吊', text: '超载', page, list: toDos }])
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
