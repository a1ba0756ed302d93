import { onShow } from '@/platform/pages'
import { useLatest, type Answer, type Latest, type Sources } from './latest'

/** The page shows, but not for the first time. */
export function onShowAgain(handler: () => unknown) {
  let shown = false
  onShow(() => {
    if (shown) handler()
    shown = true
  })
}

/**
 * `useLatest` for pages that stay open: asks again whenever the page shows. When that fails, the old answer stands
 * without a word, as nobody asked for a new one.
 */
export function useFresh<R>(call: () => Promise<R> | R, of?: Sources): Latest<Answer<R>> {
  const latest = useLatest(call, of, { quiet: true })
  onShowAgain(latest.reload)
  return latest
}
