import { mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { openPaths, PageStage, push, relaunch } from '.'
import { startAddress } from './address'
import { onPullDown } from './hooks'
import { usePageParts } from './PageFrame.vue'
import { useTable } from './stack'

vi.mock('../device/phone', () => ({ isIos: true }))

const refresh = vi.fn()
const Wide = defineComponent(() => {
  onPullDown(refresh)
  return () =>
    h('div', [
      h('p', { class: 'text' }),
      h('div', { class: 'table', style: 'overflow-x: auto' }),
      h('div', { class: 'drawing', style: 'touch-action: none' }),
      h('div', { class: 'tabs', onTouchmove: (event: Event) => event.preventDefault() }),
    ])
})

beforeEach(() => {
  usePageParts({ loaders: { list: async () => ({ default: Wide }) }, missing: Wide, waiting: Wide })
  useTable(['home', 'list'].map((path) => ({ path, meta: { enablePullDownRefresh: true } })))
  relaunch('/home')
})

/** A finger that moves on a part of the page from point to point. */
async function drag(part: string, way: string) {
  push('/list')
  const stage = mount(PageStage, { attachTo: document.body })
  await vi.waitFor(() => stage.get(`[data-page=list] ${part}`))
  const target = stage.get(`[data-page=list] ${part}`).element
  if (part === '.table') Object.defineProperty(target, 'scrollWidth', { value: 900 })
  const points = way.split(' ')
  points.forEach((point, at) => {
    const [clientX, clientY] = point.split(',').map(Number)
    const touch = { clientX, clientY }
    const last = at === points.length - 1
    const event = new Event(at ? 'touchmove' : 'touchstart', { bubbles: true, cancelable: true })
    target.dispatchEvent(Object.assign(event, { touches: [touch], changedTouches: [touch] }))
    if (!last) return
    const end = new Event('touchend', { bubbles: true })
    target.dispatchEvent(Object.assign(end, { touches: [], changedTouches: [touch] }))
  })
  await vi.waitFor(() => {})
  stage.unmount()
}

const ways = {
  'from the edge': '5,200 30,202 150,210',
  'from further inside': '60,200 90,202 220,210',
  'down, then across': '5,200 6,220 200,230',
  down: '100,100 101,115 105,300',
  'across, then down': '100,100 120,104 125,300',
  'up, then down': '100,100 100,80 100,300',
}

test.each<[keyof typeof ways, string, 'goes back' | 'does not']>([
  ['from the edge', '.text', 'goes back'],
  ['from further inside', '.text', 'does not'],
  ['down, then across', '.text', 'does not'],
  ['from the edge', '.table', 'does not'],
  ['from the edge', '.drawing', 'does not'],
  ['from the edge', '.tabs', 'does not'],
])('a swipe %s on a %s %s', async (way, part, what) => {
  await drag(part, ways[way])
  expect(openPaths()).toEqual(what === 'goes back' ? ['home'] : ['home', 'list'])
})

test('a browser that goes back by the same swipe takes no second step', async () => {
  startAddress()
  window.dispatchEvent(new Event('click'))
  push('/list')
  await drag('.text', ways['from the edge'])
  const moved = new Promise((done) => window.addEventListener('popstate', done, { once: true }))
  history.back()
  await moved
  expect(openPaths()).toEqual(['home', 'list'])
})

test.each<[keyof typeof ways, string, 'refreshes' | 'does not']>([
  ['down', '.text', 'refreshes'],
  ['across, then down', '.text', 'does not'],
  ['up, then down', '.text', 'does not'],
  ['down', '.drawing', 'does not'],
])('a finger that moves %s on a %s %s', async (way, part, what) => {
  await drag(part, ways[way])
  expect(refresh).toHaveBeenCalledTimes(what === 'refreshes' ? 1 : 0)
})
