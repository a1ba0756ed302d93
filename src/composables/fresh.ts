import type { WatchSource } from 'vue'
import { onShow } from '@/platform/pages'
import { useLatest, type Answer, type Latest } from './latest'

/** `useLatest` for pages that stay open: asks again whenever the page shows. */
export function useFresh<R>(call: () => Promise<R> | R, of?: WatchSource<unknown>): Latest<Answer<R>> {
  const latest = useLatest(call, of)
  let shown = false
  onShow(() => {
    if (shown) void latest.reload()
    shown = true
  })
  return latest
}
