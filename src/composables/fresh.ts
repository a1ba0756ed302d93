import type { WatchSource } from 'vue'
import { onShow } from '@/platform/pages'
import { useLatest, type Answer, type Latest } from './latest'

/** The page shows, but not for the first time. */
export function onShowAgain(handler: () => unknown) {
  let shown = false
  onShow(() => {
    if (shown) handler()
    shown = true
  })
}

/** `useLatest` for pages that stay open: asks again whenever the page shows. */
export function useFresh<R>(call: () => Promise<R> | R, of?: WatchSource<unknown>): Latest<Answer<R>> {
  const latest = useLatest(call, of)
  onShowAgain(latest.reload)
  return latest
}
