import { NoReply } from '@/platform/network'
import type { CallResult } from './call'
import { serverSeconds } from './clock'
import { era, onEraEnd } from './era'
import { listOf } from '../records'

/** A page of a list as the plan server sends it. */
export interface PageReply<T> {
  records?: readonly T[] | null
  current?: number | null
  /** Comes with the first page. */
  current_page?: number | null
  pages?: number | null
  total?: number | null
  /** The rows of the whole list, when only some were asked for. */
  total_all?: number | null
  /** How many rows there are up to this page. */
  to?: number | null
  /** What is gone since the last time; comes with the first page. */
  deleted_id?: readonly number[] | null
}

interface Page<T> extends PageReply<T> {
  records: readonly T[]
  current: number
  pages: number
  deleted_id: readonly number[]
}

interface Stamp {
  updated: number
  deleted: number
}

/** When each list was last asked for successfully, by the server's clock in Unix seconds. */
const stamps = new Map<string, Stamp>()
onEraEnd(() => stamps.clear())

/** Rows of these lists were let go: the next time brings all of them, not only those that changed. */
export function forgetUpdates(...names: string[]) {
  for (const name of names) stamps.set(name, { deleted: 0, ...stamps.get(name), updated: 0 })
}

/** What a call for a page is asked beside its own. */
export interface PageAsk {
  current: number
  /** When the list was last asked for: what has come since, and what has gone. */
  timerange: string
}

interface ListCall<T, Q> {
  ask: (ask: Q & PageAsk) => Promise<CallResult<PageReply<T> | null>>
  query: Q
  /** The name of the list's stamp. Without one all of the list is asked for, and nothing is remembered. */
  stamp?: string
  /** The greatest number of pages. */
  limit?: number
}

/**
 * What has changed in a list since the last time, page by page. Only once the last page is in does the next time
 * count from this one: what is left early, or fails, is asked for again.
 */
export async function* changesOf<T extends object, Q extends object>(
  list: ListCall<T, Q>,
): AsyncGenerator<Page<T>, void> {
  const { ask, query, stamp = '', limit = Infinity } = list
  const before = stamps.get(stamp)
  const last = before ?? { updated: 0, deleted: 0 }
  const next = { ...last }
  const asked = Date.now()
  const own = era()
  const timerange = `${last.updated},${last.deleted}`

  for (let current = 1, pages = 1; current <= Math.min(pages, limit); current++) {
    const { data } = await ask({ ...query, current, timerange })
    const records = listOf(data?.records)
    // The answer has told the server's time.
    const time = serverSeconds(asked)
    if (records.length) next.updated = time
    // Also when nothing is gone: with no time at all the server wouldn't tell what goes from now on.
    next.deleted = time
    pages = data?.pages ?? 1
    yield { ...data, current, pages, records, deleted_id: listOf(data?.deleted_id) }
    if (own.aborted) throw new NoReply('aborted')
  }
  if (!stamp) return
  // Rows were let go meanwhile.
  const now = stamps.get(stamp)
  if (now !== before && !now?.updated) next.updated = 0
  stamps.set(stamp, next)
}
