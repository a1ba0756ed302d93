import { flushPromises, mount } from '@vue/test-utils'
import { describe, expect, test } from 'vitest'
import { defineComponent, reactive, shallowRef } from 'vue'
import { inPage } from '@/platform/pages/testPage'
import type { Sources } from './latest'
import { readPage, usePagedList, type GrowingList, type PageData } from './pagedList'

interface Row {
  id: number
}
const rowsOf = (first: number, length: number): Row[] =>
  Array.from({ length }, (_, index) => ({ id: first + index }))

/** A list in an open page; each of its calls waits until the test answers. */
async function open(of?: Sources, fresh = false) {
  const calls: {
    number: number
    answer(data: PageData<Row>): Promise<unknown>
    refuse(why: string): Promise<unknown>
  }[] = []
  const { page, global } = inPage()
  let list!: GrowingList<Row>
  const component = defineComponent(() => {
    list = usePagedList(
      ({ number }) =>
        new Promise<{ data: PageData<Row> }>((resolve, reject) => {
          calls.push({
            number,
            answer: (data) => (resolve({ data }), flushPromises()),
            refuse: (why) => (reject(why), flushPromises()),
          })
        }),
      { of, fresh },
    )
    return () => null
  })
  mount(component, { global })
  await flushPromises()
  return { list, calls, page }
}

test.each<[string, PageData<Row>, number | undefined]>([
  ['records and total', { records: rowsOf(1, 2), total: 9 }, 9],
  ['record and total', { record: rowsOf(1, 2), total: 9 }, 9],
  ['list and count', { list: rowsOf(1, 2), count: 9 }, 9],
  ['data, count and totalPage', { data: rowsOf(1, 2), count: 9, totalPage: 5 }, 9],
  ['a list in a record', { list: rowsOf(1, 2) }, undefined],
  ['a bare list', rowsOf(1, 2), undefined],
])('a page arrives as %s', (_form, data, total) => {
  expect(readPage(data)).toEqual({ rows: rowsOf(1, 2), total })
})

describe('a list', () => {
  test.each<[string, PageData<Row>[]]>([
    [
      'its total',
      [
        { records: rowsOf(1, 20), total: 25 },
        { records: rowsOf(21, 5), total: 25 },
      ],
    ],
    [
      'the last page',
      [
        { list: rowsOf(1, 20), lastPage: false },
        { list: [], lastPage: false },
        { list: rowsOf(21, 5), lastPage: true },
      ],
    ],
    ['an empty page, not a short one', [rowsOf(1, 10), rowsOf(11, 15), []]],
    ['a page that it has already', [rowsOf(1, 25), rowsOf(1, 25)]],
    [
      'it, too, when the server promises more for ever',
      [
        { list: rowsOf(1, 25), lastPage: false },
        ...Array.from({ length: 11 }, () => ({ list: [], lastPage: false })),
      ],
    ],
  ])('ends with %s', async (_end, pages) => {
    const { list, calls, page } = await open()
    for (const [index, data] of pages.entries()) {
      expect(list.state).toBe('loading')
      await calls[index]!.answer(data)
      page.tell('reachBottom')
    }
    expect(list).toMatchObject({ state: 'complete', rows: rowsOf(1, 25) })
    expect(calls).toHaveLength(pages.length)
  })

  test.each<[string, unknown[][], number | undefined, unknown[]]>([
    [
      'a row that moved on stands once, as it was told last',
      [
        [
          { id: 1, likes: 0 },
          { id: 2, likes: 0 },
        ],
        [
          { id: 2, likes: 1 },
          { id: 3, likes: 0 },
        ],
      ],
      4,
      [
        { id: 1, likes: 0 },
        { id: 2, likes: 1 },
        { id: 3, likes: 0 },
      ],
    ],
    [
      'a page of which all has moved on is not the end',
      [[{ id: 1 }], [{ id: 1 }], [{ id: 2 }]],
      3,
      [{ id: 1 }, { id: 2 }],
    ],
    [
      'rows that are alike are several where they are counted',
      [[{ at: '09:30' }, { at: '09:30' }], [{ at: '09:30' }]],
      3,
      [{ at: '09:30' }, { at: '09:30' }, { at: '09:30' }],
    ],
    [
      'rows that are alike are repeated ones where nobody counts',
      [[{ at: '09:30' }, { at: '09:31' }], [{ at: '09:31' }]],
      undefined,
      [{ at: '09:30' }, { at: '09:31' }],
    ],
  ])('%s', async (_what, pages, total, rows) => {
    const { list, calls, page } = await open()
    for (const [index, records] of pages.entries()) {
      expect(list.state).toBe('loading')
      await calls[index]!.answer({ records: records as Row[], total: total as number })
      page.tell('reachBottom')
    }
    expect(list).toMatchObject({ state: 'complete', rows })
  })

  test('keeps its rows when a page fails, and asks for the same page again', async () => {
    const { list, calls, page } = await open()
    await calls[0]!.answer({ records: rowsOf(1, 20), total: 60 })
    void list.more()
    await calls[1]!.refuse('服务器正忙')
    expect(list).toMatchObject({ state: 'failed', failure: '服务器正忙', rows: rowsOf(1, 20) })

    page.tell('reachBottom')
    expect(calls).toHaveLength(2)
    void list.more()
    await calls[2]!.answer({ records: rowsOf(21, 20), total: 60 })
    expect(calls.map(({ number }) => number)).toEqual([1, 2, 2])
    expect(list.rows).toHaveLength(40)
  })

  test.each<[string, () => [Sources, () => void]]>([
    [
      'word',
      () => {
        const word = shallowRef('')
        return [word, () => (word.value = '塔吊')]
      },
    ],
    [
      'filter',
      () => {
        const filter = reactive({ word: '', days: ['2027-01-01'] })
        return [filter, () => filter.days.push('2027-01-02')]
      },
    ],
    [
      'tab or word',
      () => {
        const tab = shallowRef(0)
        return [[tab, () => ''], () => tab.value++]
      },
    ],
  ])('drops the answer to an earlier %s', async (_source, make) => {
    const [of, change] = make()
    const { list, calls } = await open(of)
    change()
    await flushPromises()
    await calls[1]!.answer(rowsOf(7, 1))
    await calls[0]!.answer(rowsOf(1, 20))
    expect(list.rows).toEqual(rowsOf(7, 1))
  })

  test('loads all that is left, unless its filter changes meanwhile', async () => {
    const word = shallowRef('')
    const { list, calls } = await open(word)
    await calls[0]!.answer({ records: rowsOf(1, 20), total: 45 })
    const whole = list.rest()
    expect(calls.map(({ number }) => number)).toEqual([1, 2, 3])
    await calls[1]!.answer({ records: rowsOf(21, 20), total: 45 })
    await calls[2]!.answer({ records: rowsOf(41, 5), total: 45 })
    expect(await whole).toBe(true)
    expect(list.rows).toHaveLength(45)

    word.value = '林'
    await flushPromises()
    await calls[3]!.answer({ records: rowsOf(1, 20), total: 45 })
    const dropped = list.rest()
    word.value = '林晓'
    await flushPromises()
    await calls[4]!.answer({ records: rowsOf(21, 20), total: 45 })
    await calls[5]!.answer({ records: rowsOf(41, 5), total: 45 })
    expect(await dropped).toBe(false)
  })

  test('starts again when the page is pulled down, and loses nothing when that fails', async () => {
    const { list, calls, page } = await open()
    await calls[0]!.answer({ records: rowsOf(1, 20), total: 60 })
    page.tell('pullDown')
    await calls[1]!.refuse('没有网络')
    expect(list).toMatchObject({ state: 'more', rows: rowsOf(1, 20) })
    void list.more()
    expect(calls[2]!.number).toBe(2)
    page.tell('pullDown')
    await calls[3]!.answer({ records: rowsOf(100, 20), total: 60 })
    expect(list.rows[0]).toEqual({ id: 100 })
  })

  test('brings its rows up to date when the page shows again, and keeps as many', async () => {
    const { list, calls, page } = await open(undefined, true)
    page.tell('show')
    expect(calls).toHaveLength(1)
    await calls[0]!.answer({ records: rowsOf(1, 20), total: 60 })
    void list.more()
    await calls[1]!.answer({ records: rowsOf(21, 20), total: 60 })

    page.tell('show')
    await calls[2]!.answer({ records: rowsOf(100, 20), total: 61 })
    await calls[3]!.answer({ records: rowsOf(120, 20), total: 61 })
    expect(list).toMatchObject({ state: 'more', total: 61, rows: rowsOf(100, 40) })
    void list.more()
    expect(calls.map(({ number }) => number)).toEqual([1, 2, 1, 2, 3])
  })
})
