import { onRefresh, onShow, usePage } from '@/platform/pages'
import { tellWhyOld, useLatest, type Answer, type Latest, type Sources } from './latest'

/** The page shows, but not for the first time. When it is outdated as well, it hears only that (`onRefresh`). */
export function onShowAgain(handler: () => unknown) {
  const page = usePage()
  let shown = false
  onShow(() => {
    if (shown && page.outdated === undefined) handler()
    shown = true
  })
}

/**
 * `useLatest` for pages that stay open: asks again whenever the page shows, or what it shows may have changed. When the
 * first fails, the old answer stands without a word, as nobody asked for a new one.
 */
export function useFresh<R>(call: () => Promise<R> | R, of?: Sources): Latest<Answer<R>> {
  const latest = useLatest(call, of, { quiet: true })
  onShowAgain(latest.reload)
  onRefresh(async () => {
    await latest.reload()
    // Whoever looks for a change must not take the old answer for the new one.
    if (latest.value !== undefined && latest.failure !== undefined) tellWhyOld(latest.failure)
  })
  return latest
}
