import { globalData } from '@/globalData'
import { openPaths, push } from '@/platform/pages'

/** After a notice has opened a page by itself, the person is left in peace. */
const peace = 10_000

const mayOpen = (page: string) => globalData.noClick && page !== `/${openPaths().at(-1)}`

/** Somebody tapped a notice: opens the page that it names. Until that page stands, no other notice opens one. */
export async function openTapped(page: string): Promise<void> {
  if (!mayOpen(page)) return
  globalData.noClick = false
  await push(page)?.settled
  globalData.noClick = true
}

/** A notice arrived while the app runs: its page opens at once, and none of another notice for a while. */
export async function openArrived(page: string): Promise<void> {
  if (!mayOpen(page)) return
  globalData.noClick = false
  const timer = setTimeout(() => (globalData.noClick = true), peace)
  if (await push(page)?.settled) return
  clearTimeout(timer)
  globalData.noClick = true
}
