import { secondsOf } from '@/functions/times'
import { call } from './call'
import { era, onEraEnd } from './era'
import { unheard } from './failure'

/** A page of a list of the plan server. */
export interface Page<T> {
  records: T[]
  current?: number
  pages?: number
  total?: number
  /** How many rows there are up to this page. */
  to?: number
  /** What is gone since the last time; comes with the first page. */
  deleted_id?: number[]
}

interface Stamp {
  updated: number
  deleted: number
}

/** When each list was last asked for successfully, in Unix seconds. */
const stamps = new Map<string, Stamp>()
onEraEnd(() => stamps.clear())

/** Rows of these lists were let go: the next time brings all of them, not only those that changed. */
export function forgetUpdates(...names: string[]) {
  for (const name of names) {
    const stamp = stamps.get(name)
    if (stamp) stamps.set(name, { ...stamp, updated: 0 })
  }
}

interface ListCall {
  url: string
  query?: object
  /** The name of the list's stamp. Without one all of the list is asked for, and nothing is remembered. */
  stamp?: string
  /** The greatest number of pages. */
  limit?: number
}

/**
 * What has changed in a list since the last time, page by page. Only once the last page is in does the next time
 * count from this one: what is left early, or fails, is asked for again.
 */
export async function* changesOf<P extends Page<unknown>>(list: ListCall): AsyncGenerator<P, void> {
  const { url, query, stamp = '', limit = Infinity } = list
  const last = stamps.get(stamp) ?? { updated: 0, deleted: 0 }
  const next = { ...last }
  const asked = secondsOf()
  const own = era()
  const timerange = `${last.updated},${last.deleted}`

  for (let current = 1, pages = 1; current <= Math.min(pages, limit); current++) {
    const { data } = await call<P>({ url, data: { ...query, current, timerange }, harmless: true })
    if (data.records.length) next.updated = asked
    if (data.deleted_id?.length) next.deleted = asked
    pages = data.pages ?? 1
    yield data
    if (own.aborted) throw unheard()
  }
  if (stamp) stamps.set(stamp, next)
}
