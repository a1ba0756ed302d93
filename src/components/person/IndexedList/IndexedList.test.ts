import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { nextTick, shallowReactive } from 'vue'
import type { PagedList } from '@/composables/pagedList'
import IndexedList from './index.vue'

interface Person {
  id: number
  name: string
  company?: string
}

function open(rows: Person[], row = ({ name }: Person) => ({ name }), showSelect = false) {
  const list: PagedList<Person> = shallowReactive({
    rows,
    total: undefined,
    state: 'more',
    failure: undefined,
    more: async () => {},
    reload: async () => {},
    refresh: async () => {},
  })
  const page = mount(IndexedList<Person>, { props: { list, row, showSelect } })
  return { list, page, names: () => page.findAll('.name').map((name) => name.text()) }
}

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
  list.rows = [...list.rows, ...second]
  await nextTick()
  expect(names()).toEqual(['陈二', '张三', '白一', '3号'])
  list.rows = [...second, ...first]
  await nextTick()
  expect(names()).toEqual(['白一', '陈二', '张三', '3号'])
})

test('ticks stay when a further page comes, and go with who is no longer listed', async () => {
  const { list, page } = open(first, undefined, true)
  const chosen = () =>
    page
      .emitted<[Person[]]>('update:select')
      ?.at(-1)?.[0]
      .map(({ id }) => id)
  const [chen, zhang] = page.findAll('.person')
  await zhang!.trigger('click')
  await chen!.trigger('click')
  expect(chosen()).toEqual([2, 1])

  list.rows = [...list.rows, ...second]
  await nextTick()
  expect(chosen()).toEqual([2, 1])
  list.rows = [first[0]!]
  await nextTick()
  expect(chosen()).toEqual([1])
  await page.get('.person').trigger('click')
  expect(chosen()).toEqual([])
})

test('a picture leads to the person, and only the rest of the row where the row leads', async () => {
  const { page } = open(first, ({ name }) => ({ name, companyName: '甲公司' }))
  await page.get('img').trigger('click')
  expect(page.emitted('homepage')).toEqual([[first[1]]])
  expect(page.emitted('click')).toBeUndefined()
  await page.get('.about').trigger('click')
  expect(page.emitted('click')).toEqual([[first[1]]])
})
