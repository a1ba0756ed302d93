import { beforeEach, expect, test, vi } from 'vitest'
import { markBelow } from './hooks'
import {
  askBack,
  back,
  closePage,
  holdBack,
  openAgain,
  openFirst,
  push,
  redirect,
  refreshPages,
  relaunch,
  stack,
  switchTab,
  topPage,
  useTable,
} from './stack'

const routes = () => stack.value.map((page) => page.route)

beforeEach(() => {
  useTable([
    { path: 'home/index', meta: { isEntry: true, isTabBar: true } },
    { path: 'me/index', meta: { isTabBar: true } },
    { path: 'list/all', meta: {} },
    { path: 'list/Detail', meta: {} },
    { path: 'list/more', meta: {} },
  ])
  relaunch('/home/index')
})

test.each([
  ['/list/Detail', 'list/Detail'],
  ['./Detail', 'list/Detail'],
  ['Detail', 'list/Detail'],
  ['../me/index', 'me/index'],
])('from a page in list/, %s leads to %s', (target, route) => {
  push('/list/all')
  expect(push(target)).toBeDefined()
  expect(topPage()?.route).toBe(route)
})

test.each(['/list/detail', '/list/', 'nowhere'])(
  '%s leads nowhere, changes nothing and is named',
  (target) => {
    const said = vi.spyOn(console, 'error').mockReturnValue()
    push('/list/all')
    for (const go of [push, redirect, relaunch, switchTab]) expect(go(target)).toBeUndefined()
    expect(said.mock.calls).toEqual(Array(4).fill([`There is no page "${target}"`]))
    said.mockRestore()
    expect(routes()).toEqual(['home/index', 'list/all'])
  },
)

test('tabs live on while others show, and end with a relaunch', () => {
  const work = topPage()
  push('/list/all')
  switchTab('/me/index')
  expect(routes()).toEqual(['me/index'])
  redirect('/home/index')
  expect(topPage()).toBe(work)
  relaunch('/home/index')
  expect(topPage()).not.toBe(work)
})

test.each([
  ['back', () => back()],
  ['another tab', () => switchTab('/me/index')],
  ['a page in its place', () => redirect('/list/all')],
  ['a new start', () => relaunch('/home/index')],
])('what a page had opened over itself closes with it, by %s', (_way, leave) => {
  push('/list/all')
  const close = vi.fn(() => true)
  const release = holdBack(close)
  push('/list/Detail')
  back()
  expect(close).not.toHaveBeenCalled()
  leave()
  expect(close).toHaveBeenCalledOnce()
  release()
})

test('the way back never closes the last page', () => {
  push('/list/all')
  push('/list/all')
  back(9)
  expect(routes()).toEqual(['home/index'])
  expect(askBack()).toBe(false)
})

test('a page that waited for a reply closes itself, but neither what was opened since nor anything once it was left', () => {
  push('/list/all')
  push('/list/Detail')
  const form = topPage()!
  push('/list/more')
  const above = topPage()!
  for (const _again of [1, 2]) {
    closePage(form)
    expect(routes()).toEqual(['home/index', 'list/all', 'list/more'])
  }
  expect(above.visible).toBe(true)

  closePage(above, 2)
  expect(routes()).toEqual(['home/index'])
  closePage(topPage()!)
  expect(routes()).toEqual(['home/index'])
})

test('a page unloads before the next one comes, and may navigate while it does', () => {
  const order: string[] = []
  push('/list/all')
  const leaving = topPage()!
  leaving.on('unload', () => {
    push('/list/Detail')
    order.push(`unload, open: ${routes().join(' ')}`)
  })
  leaving.on('hide', () => order.push('hide'))
  redirect('/list/all')
  expect(order).toEqual(['unload, open: home/index list/all'])
  expect(routes()).toEqual(['home/index', 'list/all', 'list/Detail'])
})

test('the innermost listener decides first whether a page is left', () => {
  push('/list/all')
  const page = topPage()!
  const outer = vi.fn()
  page.on('back', outer)
  const release = page.on('back', () => true)
  expect(askBack()).toBe(true)
  expect([routes().length, outer.mock.calls.length]).toEqual([2, 0])
  release()
  page.on('back', () => {
    throw new Error('not even a listener that fails keeps a page open')
  })
  const said = vi.spyOn(console, 'error').mockReturnValue()
  askBack()
  expect([routes().length, outer.mock.calls.length, said.mock.calls.length]).toEqual([1, 1, 1])
  said.mockRestore()
})

test('a page below hears of a change when it shows, and the one on top at once', () => {
  const heard: string[] = []
  for (const path of ['/list/all', '/list/Detail', '/list/Detail']) {
    push(path)
    const at = stack.value.length
    topPage()!.on('refresh', () => heard.push(`page ${at}`))
  }
  const top = topPage()!
  markBelow(top, 2)
  expect(heard).toEqual([])
  back()
  expect(heard).toEqual(['page 3'])
  // It has gone, and nothing lies below it any more.
  markBelow(top)
  refreshPages()
  expect(heard).toEqual(['page 3', 'page 3'])
  back()
  expect(heard).toEqual(['page 3', 'page 3', 'page 2'])
})

test('a deep address opens above the entry tab', () => {
  openFirst('list/Detail', 'id=4')
  expect(routes()).toEqual(['home/index', 'list/Detail'])
  expect(topPage()?.query).toEqual({ id: '4' })
})

test('after a restart all open pages are back, and only the top one runs', () => {
  openAgain([
    ['me/index', ''],
    ['gone/since', ''],
    ['list/all', 'a=1'],
    ['list/Detail', 'id=4'],
  ])
  expect(routes()).toEqual(['me/index', 'list/all', 'list/Detail'])
  expect(stack.value.map((page) => page.postponed)).toEqual([true, true, false])
  back()
  expect(topPage()?.query).toEqual({ a: '1' })
})
