import { globalData } from '@/globalData'
import type { Notice } from '@/platform/device'
import { follow, hasEnough, offerNotice } from '@/platform/offers'
import { closesForm, isBusy, openPaths } from '@/platform/pages'

/** After a notice has opened a page by itself, the person is left in peace. */
const peace = 10_000

/** Most notices tell of something that is to be done; what the assistant sends on time is only there to be read. */
const kindOf = (page: string) =>
  page.startsWith('/pages/staging/scheduledTask/') ? { passes: true } : { list: '/pages/PendingTasks/index' }

const isOpen = (page: string) => page === `/${openPaths().at(-1)}`

/**
 * Somebody tapped a notice: opens the page that it names. Until that page stands, no other notice opens one: it waits in
 * the app, also for whoever would rather go on with their form.
 */
export async function openTapped({ title, text, target: page }: Notice): Promise<void> {
  if (isOpen(page)) return
  if (!globalData.noClick) return void offerNotice({ title, text, page })
  globalData.noClick = false
  const opened = await follow(page)
  if (!opened && closesForm(page)) offerNotice({ title, text, page })
  await opened?.settled
  globalData.noClick = true
}

/**
 * A notice arrived while the app runs: its page opens at once, and none of another notice for a while. Whoever is in the
 * middle of something, or has read one already, is only told.
 */
export async function openArrived({ title, text, target: page }: Notice): Promise<void> {
  if (isOpen(page)) return
  if (!globalData.noClick || isBusy() || hasEnough(peace))
    return void offerNotice({ title, text, page, ...kindOf(page) })
  globalData.noClick = false
  const timer = setTimeout(() => (globalData.noClick = true), peace)
  const opened = await follow(page)
  if (await opened?.settled) return
  clearTimeout(timer)
  globalData.noClick = true
}
