import { shallowReactive, watch, type ShallowRef } from 'vue'
import { whyOf } from '@/functions/modals'
import { online } from '@/platform/network'

/** Messages from before those that are shown. */
export interface History {
  loading: boolean
  /** Why the latest page didn't come. */
  failure: string | undefined
  hasMore: boolean
  /** Puts the next older page before the others. */
  more(): Promise<void>
}

/**
 * Loads a conversation backwards. `load` gives the messages of a page (from 1 on) that are not among `rows` yet, the
 * oldest first, and whether there are older ones. What failed comes once the network is back.
 */
export function useHistory<T>(
  rows: ShallowRef<readonly T[]>,
  load: (page: number) => Promise<{ found: readonly T[]; hasMore: boolean }>,
): History {
  let page = 0
  const history: History = shallowReactive({
    loading: false,
    failure: undefined,
    hasMore: true,
    async more() {
      if (history.loading || !history.hasMore) return
      history.loading = true
      history.failure = undefined
      try {
        let older: readonly T[] = []
        // What was said meanwhile has moved the pages, so one may hold nothing that is missing.
        while (history.hasMore && !older.length) {
          const { found, hasMore } = await load(page + 1)
          page++
          history.hasMore = hasMore
          older = found
        }
        rows.value = [...older, ...rows.value]
      } catch (reason) {
        history.failure = whyOf(reason, '加载失败')
      } finally {
        history.loading = false
      }
    },
  })
  watch(online, (now) => now && history.failure !== undefined && history.more())
  return history
}
