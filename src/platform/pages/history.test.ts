import { beforeAll, expect, test, vi } from 'vitest'
import { startAddress } from './address'
import { push, relaunch, stack, topPage, useTable } from './stack'

beforeAll(() => {
  useTable([
    { path: 'home', meta: { isEntry: true, isTabBar: true } },
    { path: 'list', meta: {} },
    { path: 'decide', meta: { isInner: true } },
  ])
  startAddress()
  window.dispatchEvent(new Event('click'))
})

const place = () => (history.state as { at: number }).at
const settled = (at: number) => vi.waitFor(() => expect(place()).toBe(at))
async function goBack(steps: number) {
  const moved = new Promise((done) => window.addEventListener('popstate', done, { once: true }))
  history.go(-steps)
  await moved
}

test('a step back over several entries is one wish to go back, and the page may stay', async () => {
  relaunch('/home')
  for (let pages = 0; pages < 3; pages++) push('/list')
  await settled(4)
  const stays = topPage()!.on('back', () => true)
  await goBack(2)
  await settled(4)
  expect(stack.value).toHaveLength(4)
  stays()
  await goBack(3)
  await settled(3)
  expect(stack.value).toHaveLength(3)
})

test('every press closes one page, however deep, and a new start leaves one entry to go back from', async () => {
  relaunch('/home')
  await settled(1)
  for (let pages = 0; pages < 60; pages++) push('/list')
  await settled(40)
  for (let left = 60; left > 0; left--) {
    await goBack(1)
    expect(stack.value).toHaveLength(left)
    await settled(Math.min(left, 40))
  }
  for (let pages = 0; pages < 60; pages++) push('/list')
  await settled(40)
  relaunch('/home')
  await settled(1)
})

test('a link to an inner page leaves people where they are', async () => {
  relaunch('/home')
  push('/list')
  await settled(2)
  history.pushState(null, '', '#/decide?id=1')
  window.dispatchEvent(new PopStateEvent('popstate', { state: null }))
  await vi.waitFor(() => expect(location.hash).toBe('#/list'))
  expect(topPage()?.route).toBe('list')
})
