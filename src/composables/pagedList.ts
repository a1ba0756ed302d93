import { onMounted, shallowReactive, watch } from 'vue'
import { whyOf } from '@/functions/modals'
import { online } from '@/platform/network'
import { isInPage, onPullDown, onReachBottom, onRefresh } from '@/platform/pages'
import type { ListPage, RecordPage, Records } from '@/utils/api/paging'
import { onShowAgain } from './fresh'
import { latestOnly, tellWhyOld, type Sources } from './latest'

/** The forms in which a page of a list arrives. */
export type PageData<T> =
  | Records<T>
  | RecordPage<T>
  | ListPage<T>
  | { data: T[] | null; count: number; totalPage: number }
  | { data: T[] | null; total: number }
  | { list: T[]; lastPage?: boolean }
  | T[]

interface Page<T> {
  rows: T[]
  total?: number
  lastPage?: boolean
}

/** The rows of a page, and where the server tells, how many there are in all or whether more follow. */
export function readPage<T>(data: PageData<T> | null | undefined): Page<T> {
  if (!data) return { rows: [] }
  if (Array.isArray(data)) return { rows: data }
  const {
    records,
    record,
    list,
    data: rows,
    total,
    count,
    lastPage,
  } = data as Partial<Records<T> & RecordPage<T> & ListPage<T> & { data: T[] | null; lastPage: boolean }>
  const all = Number(total ?? count ?? NaN)
  return {
    rows: records ?? record ?? list ?? rows ?? [],
    total: Number.isNaN(all) ? undefined : all,
    lastPage,
  }
}

export interface PagedList<T> {
  /** All rows so far. A page that changes a row or removes one sets a new list. */
  rows: readonly T[]
  /** How many rows there are in all, where the server tells. */
  total: number | undefined
  state: 'loading' | 'more' | 'failed' | 'complete'
  /** Why the last page didn't come. */
  failure: string | undefined
  /** Loads the next page, or the one that failed. */
  more(): Promise<void>
  /** Starts again with the first page; the old rows stay until that is there. */
  reload(): Promise<void>
  /** Asks again for all rows so far, for whoever reads further down. */
  refresh(): Promise<void>
}

/** What `usePagedList` keeps. */
export interface GrowingList<T> extends PagedList<T> {
  /** Loads all that is left. Tells whether it came: a change of what the list depends on calls it off. */
  rest(): Promise<boolean>
}

export interface PagedListOptions {
  /** `Infinity` for a list that comes all at once. */
  size?: number
  /** What the list depends on: a search, a tab, a record of filters. Its change empties the list and loads it anew. */
  of?: Sources
  /** Asks again for all rows so far whenever the page shows. */
  fresh?: boolean
}

/** What a row is known by, where it has an id. */
export function idOf(row: unknown): string | number | undefined {
  const id = typeof row === 'object' && row && 'id' in row ? row.id : undefined
  return typeof id === 'number' || (typeof id === 'string' && id) ? id : undefined
}

/**
 * Lays pages below the rows so far, and tells whether one brought any row. A list that grew meanwhile repeats some, and a
 * server that knows no pages all of them: a row with an id stands once, as it was told last. Others may be alike and
 * still be several, so all of them stay where the server counts.
 */
function laying<T>(rows: T[]) {
  const keyOf = (row: T) => idOf(row) ?? JSON.stringify(row)
  const places = new Map(rows.map((row, place) => [keyOf(row), place]))
  return (page: Page<T>) => {
    const before = rows.length
    for (const row of page.rows) {
      const key = keyOf(row)
      const place = page.total && idOf(row) === undefined ? undefined : places.get(key)
      if (place === undefined) places.set(key, rows.push(row) - 1)
      else rows[place] = row
    }
    return rows.length > before
  }
}

/** As many pages are asked for at a time when the whole list is wanted. */
const atOnce = 10

/** As many pages without a row are asked for in a row while the server promises more. */
const mostEmpty = 10

/** A list that grows by a page when its end comes near. `<PagedList :list="…">` draws it. */
export function usePagedList<T>(
  load: (page: { number: number; size: number }) => Promise<{ data: PageData<T> }>,
  { size = 20, of, fresh }: PagedListOptions = {},
): GrowingList<T> {
  const begin = latestOnly()
  /** The last page that came, and how many rows the server has sent up to it. */
  let number = 0
  let received = 0
  /** How many empty pages came since the last row. */
  let empty = 0

  /** The server says where a list ends. Where it doesn't, a page that brings nothing new does, but no short one. */
  function ended({ rows, total, lastPage }: Page<T>, isNew: boolean): boolean {
    empty = rows.length ? 0 : empty + 1
    if (size === Infinity || lastPage) return true
    // Pages may be empty although more follow, but not for ever.
    if (lastPage === false) return !isNew && (!empty || empty > mostEmpty)
    // Of those that are counted, a whole page may have moved on by what is new above it.
    return total ? !rows.length || received >= total : !isNew
  }

  /** Tells whether the pages stand in the list now. */
  async function ask(first: number, last: number, failed: (reason: string) => void): Promise<boolean> {
    const isLatest = begin()
    list.state = 'loading'
    try {
      const numbers = Array.from({ length: last - first + 1 }, (_, index) => first + index)
      const replies = await Promise.all(numbers.map((page) => load({ number: page, size })))
      if (!isLatest()) return false
      if (first === 1) received = empty = 0
      const rows = first === 1 ? [] : [...list.rows]
      // A list that comes whole repeats nothing, and may be long.
      const lay = size === Infinity ? (page: Page<T>) => rows.push(...page.rows) > 0 : laying(rows)
      let complete = false
      for (const { data } of replies) {
        // A list that has become shorter may answer with its last page again.
        if (complete) break
        const page = readPage(data)
        const isNew = lay(page)
        received += page.rows.length
        complete = ended(page, isNew)
        list.total = page.total
      }
      number = last
      list.rows = rows
      list.state = complete ? 'complete' : 'more'
      // Without rows there is no end that could come in sight.
      if (!rows.length) void list.more()
      return true
    } catch (failure) {
      if (isLatest()) failed(whyOf(failure, '加载失败'))
      return false
    }
  }

  const fail = (reason: string) => {
    list.failure = reason
    list.state = 'failed'
  }

  async function again(pages: number) {
    const before = list.state === 'loading' ? 'more' : list.state
    await ask(1, pages, (reason) => {
      if (!list.rows.length) return fail(reason)
      tellWhyOld(reason)
      list.state = before
    })
  }

  const list: GrowingList<T> = shallowReactive({
    rows: [],
    total: undefined,
    state: 'loading',
    failure: undefined,
    async more() {
      if (list.state === 'more' || list.state === 'failed') await ask(number + 1, number + 1, fail)
    },
    async rest() {
      while (list.state !== 'complete') {
        const left = Math.ceil((list.total ?? 0) / size) - number
        if (!(await ask(number + 1, number + Math.min(Math.max(left, 1), atOnce), fail))) return false
      }
      return true
    },
    reload: () => again(1),
    refresh: () => again(Math.max(1, number)),
  })

  onMounted(() => {
    void list.reload()
    // What the page chose while it opened is in the first call.
    if (!of) return
    watch(of, () => {
      list.rows = []
      number = 0
      void list.reload()
    })
  })
  watch(online, (now) => now && list.state === 'failed' && list.more())
  if (isInPage()) {
    onPullDown(list.reload)
    onRefresh(list.refresh)
    // After a failure it is for the reader to try again.
    onReachBottom(() => list.state === 'more' && list.more())
  }
  if (fresh) onShowAgain(list.refresh)
  return list
}
