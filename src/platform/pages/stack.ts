import { computed, shallowRef } from 'vue'
import { hideLoading } from '../feedback/notice'
import { restTaps } from '../taps'
import { OpenPage, type Asked } from './page'
import { writeQuery, type QueryInput } from './query'
import { resolvePath, type PageRoute } from './table'

/** How the next change of the screen moves. */
export type Motion = 'forward' | 'back' | 'fade' | 'none'

let table = new Map<string, PageRoute>()
let entry: PageRoute

/** The pages on top of each other, the visible one last. */
export const stack = shallowRef<readonly OpenPage[]>([])
/** Tab pages stay alive while another tab shows. */
export const tabs = shallowRef<readonly OpenPage[]>([])
export const motion = shallowRef<Motion>('none')

/** Every living page; the order never changes, so that no page is moved on the screen. */
export const livingPages = computed(() => [
  ...tabs.value,
  ...stack.value.filter((page) => !tabs.value.includes(page)),
])

export const topPage = () => stack.value.at(-1)

/** Whether a page lives, by its id. */
export const isOpen = (id: string) => livingPages.value.some((page) => page.id === id)

/** Has every page ask anew: the one on top at once, the others when they show. */
export const refreshPages = (notice?: string) => livingPages.value.forEach((page) => page.refresh(notice))

export function useTable(rows: readonly PageRoute[]) {
  table = new Map(rows.map((row) => [row.path, row]))
  entry = rows.find((row) => row.meta.isEntry) ?? rows[0]!
}

let foreground = true

/** The app went to the back, or came to the front again. */
export function setForeground(front: boolean) {
  foreground = front
  topPage()?.setVisible(front)
}

// A page may navigate while it unloads or shows: that waits until the change under way is complete.
let changing = false
const waiting: (() => void)[] = []

function inTurn(change: () => void) {
  if (changing) {
    waiting.push(change)
    return
  }
  changing = true
  try {
    change()
  } finally {
    changing = false
    const next = waiting.shift()
    if (next) inTurn(next)
  }
}

/** Closes what is not in the next stack, from the top down, and only then shows what comes. */
function become(next: readonly OpenPage[], how: Motion, livingTabs = tabs.value) {
  const before = topPage()
  const comes = before !== next.at(-1)
  const closing = [...new Set([...stack.value, ...tabs.value])].filter(
    (page) => !next.includes(page) && !livingTabs.includes(page),
  )
  motion.value = how
  // Tabs stand side by side, and the bar below them stays.
  if (before && comes && !(before.row.meta.isTabBar && next.at(-1)?.row.meta.isTabBar)) restTaps()
  if (before && comes && !closing.includes(before)) before.setVisible(false)
  // What a page waited for is none of the next one's business.
  if (before && closing.includes(before)) hideLoading()
  for (const page of closing.reverse()) {
    page.visible = false
    page.tell('unload')
    page.settle(false)
  }
  // What they had opened over themselves goes with them.
  for (const { page, leave } of holders) if (page && closing.includes(page)) leave()
  tabs.value = livingTabs
  stack.value = next
  next.at(-1)?.setVisible(foreground)
}

const rowOf = (target: string) => table.get(resolvePath(target.split('?', 1)[0]!, topPage()?.route))

/** Whether somebody else, such as a link or a script, may not lead there. */
export const isInner = (target: string) => !!rowOf(target)?.meta.isInner

function find(target: string, query: QueryInput): OpenPage | undefined {
  const [path = '', ...given] = target.split('?')
  const row = rowOf(path)
  if (!row) {
    console.error(`There is no page "${path}"`)
    return undefined
  }
  const texts = [given.join('?'), writeQuery(query)]
  return new OpenPage(row, texts.filter(Boolean).join('&'))
}

function toTab(page: OpenPage) {
  const living = tabs.value.find((tab) => tab.route === page.route)
  become([living ?? page], 'fade', living ? tabs.value : [...tabs.value, page])
  if (living) page.settle(true)
}

function open(target: string, query: QueryInput, enter: (page: OpenPage) => void): OpenPage | undefined {
  const page = find(target, query)
  if (!page) return undefined
  inTurn(() => (page.row.meta.isTabBar ? toTab(page) : enter(page)))
  return page
}

/** Opens a page above the current one. Without such a page nothing happens, and there is no answer. */
export const push = (target: string, query: QueryInput = {}) =>
  open(target, query, (page) => become([...stack.value, page], 'forward'))

/** Replaces the current page. */
export const redirect = (target: string, query: QueryInput = {}) =>
  open(target, query, (page) => {
    const leaving = topPage()
    if (leaving) {
      page.reply = leaving.reply
      page.asked = leaving.asked
      leaving.reply = leaving.asked = undefined
    }
    const below = stack.value.slice(0, -1)
    const kept = tabs.value.filter((tab) => tab !== leaving)
    become([...below, page], 'fade', kept)
  })

/** Closes every page, living tabs included, with what lies above them, and opens one. */
export function relaunch(target: string, query: QueryInput = {}): OpenPage | undefined {
  const page = find(target, query)
  if (!page) return undefined
  inTurn(() => become([page], 'fade', page.row.meta.isTabBar ? [page] : []))
  return page
}

/** Shows a tab and closes what lies above the tabs. */
export function switchTab(target: string): OpenPage | undefined {
  const page = find(target, {})
  if (!page?.row.meta.isTabBar) return undefined
  inTurn(() => toTab(page))
  return page
}

/** Closes the top pages, but never the last one. */
export function back(pages = 1) {
  inTurn(() => {
    const left = Math.max(1, stack.value.length - pages)
    if (left < stack.value.length) become(stack.value.slice(0, left), 'back')
  })
}

/** Opens a page for an answer. Components do it by `useAsk`. */
export const ask = (target: string, query: QueryInput, reply: (answer: unknown) => void, asked: Asked) =>
  void open(target, query, (page) => {
    topPage()?.late.delete(asked.by)
    Object.assign(page, { reply, asked })
    become([...stack.value, page], 'forward')
  })

/**
 * Closes a page, and further ones below when told, but never the last one. What waits for a server goes back this way: when
 * the reply is late and the page was left meanwhile, nothing closes, and what was opened above it since stays.
 */
export function closePage(page: OpenPage, pages = 1) {
  inTurn(() => {
    const end = stack.value.indexOf(page) + 1
    const below = stack.value.slice(0, Math.max(1, end - pages))
    if (end > below.length) become([...below, ...stack.value.slice(end)], 'back')
  })
}

/** Closes a page and hands its answer to who asked, who may be about to appear again after a restart of the app. */
export function answer(page: OpenPage, value: unknown) {
  const { reply, asked } = page
  page.reply = page.asked = undefined
  const below = stack.value[stack.value.indexOf(page) - 1]
  if (asked && !reply) below?.late.set(asked.by, { answer: value, about: asked.about })
  closePage(page)
  reply?.(value)
}

/** Whether a page lives on with another on top, as after a notice has opened one. */
export const isCovered = (page?: OpenPage) =>
  page !== undefined && page !== topPage() && livingPages.value.includes(page)

interface Holder {
  leave: () => boolean
  page?: OpenPage
}
let holders: readonly Holder[] = []

/** Lets what lies above a page (a dialog, the camera) take a wish to go back. It is asked before the page. */
export function holdBack(leave: () => boolean): () => void {
  const holder = { leave, page: topPage() }
  holders = [...holders, holder]
  return () => void (holders = holders.filter((other) => other !== holder))
}

/** Somebody fills in a form, is asked something, or types: nothing may tear them from it. */
export const isBusy = () =>
  holders.some(({ page }) => !isCovered(page)) ||
  stack.value.some((page) => page.isFilled()) ||
  !!document.activeElement?.matches('input, textarea, [contenteditable], iframe')

/** Whether opening a page closes one that was filled in. */
export const closesForm = (target: string) =>
  !!rowOf(target)?.meta.isTabBar && stack.value.some((page) => page.isFilled() && !tabs.value.includes(page))

/** Someone wants to go back. Tells whether that was taken care of; if not, the app can be left. */
export function askBack(): boolean {
  const asked = holders.filter(({ page }) => !isCovered(page)).reverse()
  if (asked.some(({ leave }) => leave())) return true
  const before = stack.value
  if (topPage()?.holdsBack()) return true
  // A handler that went somewhere itself has answered the wish.
  if (stack.value !== before) return true
  if (before.length < 2) return false
  back()
  return true
}

/** Opens the first page: the one the address names, above the entry tab, or the entry tab itself. */
export function openFirst(path = '', query = '') {
  const row = table.get(path)
  if (!row || row.meta.isTabBar) openAgain([[path, query]])
  else
    openAgain([
      [entry.path, ''],
      [path, query],
    ])
}

/** What brings a page back: its path, its query, who waits for its answer, and its id. */
export type PageTrace = [path: string, query: string, asked?: Asked, id?: string]

/** Opens pages on top of each other. Only the top one runs at once. */
export function openAgain(traces: readonly PageTrace[]) {
  const pages = traces.flatMap(([path, query, asked, id]) => {
    const row = table.get(path)
    return row ? new OpenPage(row, query, asked, id) : []
  })
  if (!pages.length) pages.push(new OpenPage(entry, ''))
  for (const page of pages.slice(0, -1)) page.postponed = true
  inTurn(() =>
    become(
      pages,
      'none',
      pages.filter(({ row }) => row.meta.isTabBar),
    ),
  )
}
