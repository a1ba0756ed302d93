/*
 * Mounts the list of people on a hand-made growing list and replaces its `rows` to play further
 * pages, searches and reloads. Order is read from the names on the page, ticks from the object
 * that `useTicks` returns. The ticks watch `rows`, so a test waits a tick after changing them
 * before it looks or taps.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { describe, expect, test, vi } from 'vitest'
import { defineComponent, h, nextTick, shallowReactive, shallowRef } from 'vue'
import SearchBox from '@/components/list/SearchBox/index.vue'
import { usePagedList, type GrowingList } from '@/composables/pagedList'
import { inPage } from '@/platform/pages/testPage'
import TickAll from '../TickAll/index.vue'
import IndexedList from './index.vue'
import { useTicks, type Ticks } from './ticks'

interface Person {
  id: number
  name: string
  company?: string
}

/**
 * Shallowly reactive, as the list and its ticks follow replaced `rows`, not changes within the
 * array. The functions load nothing; a test puts in its own `rest` where that matters.
 */
const listOf = (rows: Person[]): GrowingList<Person> =>
  shallowReactive({
    rows,
    total: undefined,
    state: 'more',
    failure: undefined,
    more: async () => {},
    rest: async () => true,
    reload: async () => {},
    refresh: async () => {},
  })

function open(rows: Person[], row = ({ name }: Person) => ({ name })) {
  const list = listOf(rows)
  const page = mount(IndexedList<Person>, { props: { list, row } })
  return { list, page, names: () => page.findAll('.name').map((name) => name.text()) }
}

/**
 * The blank name of id 3 keeps that person out of the list, and out of the ticks when all are set.
 */
const first = [
  { id: 1, name: '张三' },
  { id: 2, name: '陈二' },
  { id: 3, name: ' ' },
]
const second = [
  { id: 4, name: '3号' },
  { id: 5, name: '白一' },
]

test('people stand by their initials, and those of a further page below the others', async () => {
  const { list, names } = open(first)
  expect(names()).toEqual(['陈二', '张三'])
  // The array starts with the very same person objects, so it counts as grown: those shown keep
  // their places, and only the new page is ordered, below them.
  list.rows = [...list.rows, ...second]
  await nextTick()
  expect(names()).toEqual(['陈二', '张三', '白一', '3号'])
  // Now another person comes first, so nothing is kept and all are ordered afresh.
  list.rows = [...second, ...first]
  await nextTick()
  expect(names()).toEqual(['白一', '陈二', '张三', '3号'])
})

describe('ticks', () => {
  function openTicked(rows: Person[]) {
    const list = listOf(rows)
    let ticks!: Ticks<Person>
    // `useTicks` sets up a watcher and so runs in a component's setup. Mounting runs that at once,
    // which fills `ticks` before it is returned.
    const component = defineComponent(() => {
      ticks = useTicks(list, ({ name }) => ({ name }))
      return () => h(IndexedList<Person>, { list, row: ticks.row, ticks })
    })
    const page = mount(component)
    // Counts rows as they are shown, not as they stand in `rows`: in `first`, place 1 is 张三 with
    // id 1.
    const tap = (at: number) => page.findAll('.person')[at]!.trigger('click')
    return { list, ticks, tap, chosen: () => ticks.people.map(({ id }) => id) }
  }

  test('outlive a search, and know of somebody what came last', async () => {
    const { list, ticks, tap, chosen } = openTicked(first)
    await tap(1)
    list.rows = [{ id: 5, name: '白一' }]
    await nextTick()
    await tap(0)
    expect(chosen()).toEqual([1, 5])

    // The same id comes with a new name. The ticked person is swapped for the newer record but
    // keeps the place in the order of taps.
    list.rows = [{ id: 1, name: '张三丰' }, ...second]
    await nextTick()
    expect(ticks.people[0]!.name).toBe('张三丰')
    await tap(1)
    expect(chosen()).toEqual([5])
  })

  test('are counted among all, also in a search, until a page has acted on them', async () => {
    const { list, ticks, chosen, tap } = openTicked([])
    const find = async (rows: Person[], total: number) => {
      // Rows and total are set together, before the watcher runs, so it reads the total that
      // belongs to these rows.
      Object.assign(list, { rows, total })
      await nextTick()
    }
    await find(first, 34)
    await find(second, 2)
    // The search found 2, but the highest total so far counts: the larger of 34 and 2.
    expect(ticks.most).toBe(34)
    await tap(0)
    await find(first, 34)
    // Clearing also resets the remembered maximum to 0. The list itself still says 34, so `most`
    // stays there until a smaller total comes.
    ticks.clear()
    expect(chosen()).toEqual([])
    expect(ticks.most).toBe(34)
    // A copy, because the watcher runs only when `rows` is another array.
    await find([...first], 33)
    expect(ticks.most).toBe(33)
  })

  test('can be set for everybody who is found, but nobody unseen', async () => {
    const { list, ticks, tap, chosen } = openTicked([{ id: 9, name: '王五' }])
    await tap(0)
    list.rows = first
    // Plays the loading of the remaining page. Without 'complete' as the state, `isAll` would stay
    // false and the second run would tick again instead of unticking.
    list.rest = async () => {
      list.rows = [...first, ...second]
      list.state = 'complete'
      return true
    }
    await ticks.toggleAll.run()
    expect(ticks.isAll).toBe(true)
    // 9 was ticked before and isn't among those found, so it stays in front. Then come the found
    // ones in list order, without the nameless 3.
    expect(chosen()).toEqual([9, 1, 2, 4, 5])
    await ticks.toggleAll.run()
    expect(chosen()).toEqual([9])
  })

  test('are set for those whom the words find that were typed right before', async () => {
    const { page, global } = inPage()
    page.visible = true
    const words = shallowRef('')
    let ticks!: Ticks<Person>
    const component = defineComponent(() => {
      const find = async () => ({ data: second.filter(({ name }) => name.includes(words.value)) })
      // Here a real paged list does the finding, and depends on `words`. `toggleAll` lets a timer
      // pass before it asks the list, so that the words typed just before the tap count: 白 leaves
      // 白一 and not 3号.
      ticks = useTicks(usePagedList(find, { size: Infinity, of: words }), ({ name }) => ({ name }))
      return () => [
        h(SearchBox, { modelValue: words.value, 'onUpdate:modelValue': (now) => (words.value = now) }),
        h(TickAll<Person>, { ticks }),
      ]
    })
    const view = mount(component, { global, attachTo: document.body })
    await flushPromises()
    await view.get('input').setValue('白')
    await view.get('[role=checkbox]').trigger('click')
    // The tap only starts the run, so the ticks have to be waited for.
    await vi.waitUntil(() => ticks.people.length)
    expect(ticks.people.map(({ name }) => name)).toEqual(['白一'])
    view.unmount()
  })

  test('stay as they are while not everybody could be loaded', async () => {
    const { list, ticks, chosen } = openTicked(first)
    // The state stays 'more' rather than 'failed', so the run neither ticks anybody nor throws.
    list.rest = async () => false
    await ticks.toggleAll.run()
    await flushPromises()
    expect(chosen()).toEqual([])
  })
})

// 陈二 is shown first though second in `first`, hence `first[1]`. A tap on the picture must not
// count as a tap on the row as well.
test('a picture leads to the person, and only the rest of the row where the row leads', async () => {
  const { page } = open(first, ({ name }) => ({ name, companyName: '甲公司' }))
  await page.get('img').trigger('click')
  expect(page.emitted('homepage')).toEqual([[first[1]]])
  expect(page.emitted('click')).toBeUndefined()
  await page.get('.about').trigger('click')
  expect(page.emitted('click')).toEqual([[first[1]]])
})
