import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { nextTick, shallowReactive } from 'vue'
import type { PagedList as List } from '@/composables/pagedList'
import PagedList from './index.vue'

test('a long list is drawn as its reader comes near, and loses nothing of that with a removed row', async () => {
  let reachEnd = () => {}
  class Observer {
    constructor(tell: (sightings: { isIntersecting: boolean }[]) => void) {
      reachEnd = () => tell([{ isIntersecting: true }])
    }
    observe() {}
    disconnect() {}
  }
  vi.stubGlobal('IntersectionObserver', Observer)

  const list: Pick<List<{ id: number }>, 'rows' | 'state'> = shallowReactive({
    rows: Array.from({ length: 1000 }, (_, id) => ({ id })),
    state: 'complete',
  })
  const page = mount(PagedList<{ id: number }>, { props: { list: list as List<{ id: number }> } })
  const count = () => page.findAll('.row').length
  // The first screen stands at once.
  expect(count()).toBeLessThan(20)
  await vi.waitFor(() => expect(count()).toBe(40))
  reachEnd()
  await nextTick()
  expect(count()).toBe(80)
  list.rows = list.rows.filter(({ id }) => id !== 70)
  await nextTick()
  expect(count()).toBe(80)
  vi.unstubAllGlobals()
})
