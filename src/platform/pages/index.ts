/*
 * Pages and navigation. A page is a component; it hears its page's events through the hooks and goes elsewhere
 * with the operations. Nothing here knows what the pages are about.
 */
import './pages.css'
import { startAddress } from './address'
import { fetchAhead, usePageParts, type PageParts } from './PageFrame.vue'
import { watchScreen } from './screen'
import { stack, topPage, useTable } from './stack'
import type { PageRoute } from './table'

export { default as PageStage } from './PageStage'
export * from './hooks'
export * from './ask'
export {
  askBack,
  back,
  closePage,
  closesForm,
  holdBack,
  isBusy,
  isInner,
  isOpen,
  livingPages,
  push,
  redirect,
  refreshPages,
  relaunch,
  switchTab,
  topPage,
} from './stack'
export { readJson, readQuery, writeQuery, type Query, type QueryInput } from './query'
export type { OpenPage } from './page'
export { foreground } from './screen'
export type { PageMeta, PageRoute, TitleButton } from './table'

/** The paths of the open pages, the top one last. */
export const openPaths = (): string[] => stack.value.map((page) => page.route)

/** The first page stands by then, and has what it asked for. */
const quiet = 3000

/** Opens the first page. */
export function startPages(table: readonly PageRoute[], parts: PageParts) {
  useTable(table)
  usePageParts(parts)
  watchScreen()
  startAddress()
  // They are there before the first tap, mostly; if not, that asks again.
  void topPage()?.settled.then(() => parts.others?.().catch(() => undefined))
  // They are a tap away all day. In a dead spot, a tab without its code would be a page without a way on.
  const tabs = table.filter(({ meta }) => meta.isTabBar).map(({ path }) => path)
  setTimeout(() => void fetchAhead(tabs), quiet)
}
