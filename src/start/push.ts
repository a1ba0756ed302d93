import { globalData } from '@/globalData'
import type { Notice } from '@/platform/device'
import { follow, offerNotice } from '@/platform/offers'
import { isBusy, openPaths, push } from '@/platform/pages'

/** After a notice has opened a page by itself, the person is left in peace. */
const peace = 10_000

const isOpen = (page: string) => page === `/${openPaths().at(-1)}`

/** Somebody tapped a notice: opens the page that it names. Until that page stands, no other notice opens one. */
export async function openTapped(page: string): Promise<void> {
  if (!globalData.noClick || isOpen(page)) return
  globalData.noClick = false
  const opened = await follow(page)
  await opened?.settled
  globalData.noClick = true
}

/**
 * A notice arrived while the app runs: its page opens at once, and none of another notice for a while. Whoever is in the
 * middle of something is only told.
 */
export async function openArrived({ title, text, target: page }: Notice): Promise<void> {
  if (isOpen(page)) return
  if (!globalData.noClick || isBusy()) return void offerNotice({ title, text, page })
  globalData.noClick = false
  const timer = setTimeout(() => (globalData.noClick = true), peace)
  if (await push(page)?.settled) return
  clearTimeout(timer)
  globalData.noClick = true
}
