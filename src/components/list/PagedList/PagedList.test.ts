/*
 * Checks how many rows PagedList draws while its reader moves. A stubbed IntersectionObserver
 * keeps each callback by its element, so that `see` can report a sighting by hand and wait for the
 * redraw. The counts follow from parts of ten rows that are drawn or dropped as a whole.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick, shallowReactive } from 'vue'
import type { PagedList as List } from '@/composables/pagedList'
import PagedList from './index.vue'

type Tell = (sightings: { isIntersecting: boolean }[]) => void
/** Who waits for a sight of an element. */
const watchers = new Map<Element, Tell>()

beforeEach(() => {
  watchers.clear()
  class Observer {
    constructor(private tell: Tell) {}
    observe = (element: Element) => void watchers.set(element, this.tell)
    disconnect() {}
  }
  vi.stubGlobal('IntersectionObserver', Observer)
})
afterEach(() => {
  // The stubbed observer and the mocked height would otherwise reach into later tests.
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

function open(length: number) {
  // The list is shallow: putting a new array into `rows` redraws the page, changing the present
  // one in place would not.
  const list: Pick<List<{ id: number }>, 'rows' | 'state'> = shallowReactive({
    rows: Array.from({ length }, (_, id) => ({ id })),
    state: 'complete',
  })
  const page = mount(PagedList<{ id: number }>, {
    props: { list: list as List<{ id: number }> },
    slots: { default: '<input />' },
    attachTo: document.body,
  })
  const see = async (element: Element, isIntersecting = true) => {
    // A real observer hands over a list of sightings as well. An element that nobody watches has
    // no callback, and the test fails here.
    watchers.get(element)!([{ isIntersecting }])
    await nextTick()
  }
  return { list, page, see, count: () => page.findAll('.row').length }
}

test('a long list is drawn as its reader comes near, and loses nothing of that with a removed row', async () => {
  const { list, page, see, count } = open(1000)
  // The first screen stands at once.
  expect(count()).toBeLessThan(10)
  await vi.waitFor(() => expect(count()).toBe(16))
  await see(page.get('.end').element)
  expect(count()).toBe(26)
  // Row 12 is among the 26 that are drawn, so the next one has to move up for the count to stay.
  list.rows = list.rows.filter(({ id }) => id !== 12)
  await nextTick()
  expect(count()).toBe(26)
})

test.each([
  ['go while they are far from the screen', 1000, false, 6],
  ['stay while somebody writes there', 1000, true, 16],
  ['of a short list stay', 100, false, 16],
])('rows %s', async (_what, length, writes, left) => {
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockReturnValue(1200)
  const { page, see, count } = open(length)
  await vi.waitFor(() => expect(count()).toBe(16))
  const [first] = page.findAll('.part')
  // The first input lies in the first part, the very one that is reported as far away next.
  if (writes) page.get('input').element.focus()
  await see(first!.element, false)
  // Where the part goes, its ten rows leave 6 of the 16.
  expect(count()).toBe(left)
  await see(first!.element)
  expect(count()).toBe(16)
})
