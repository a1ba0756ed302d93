import { inject, onBeforeMount, onMounted, onScopeDispose, type InjectionKey } from 'vue'
import type { OpenPage, PageEvents } from './page'
import type { Query } from './query'
import { stack } from './stack'

export const pageKey: InjectionKey<OpenPage> = Symbol('page')

/** The page that a component stands in, however deep. */
export function usePage(): OpenPage {
  const page = inject(pageKey)
  if (!page) throw new Error('Only a component inside a page can ask for its page')
  return page
}

/** A sheet over the page, for example, is not. */
export const isInPage = () => !!inject(pageKey, undefined)

function hear<K extends keyof PageEvents>(
  event: K,
  handler: (...payload: PageEvents[K]) => unknown,
): OpenPage {
  const page = usePage()
  onScopeDispose(page.on(event, handler))
  return page
}

/** The page opens with this query. */
export function onLoad(handler: (query: Query) => unknown) {
  const page = usePage()
  onBeforeMount(() => void handler(page.query))
}

/** The page shows: at first, when the pages above it close, and when the app comes to the front. */
export function onShow(handler: () => unknown) {
  const page = hear('show', handler)
  onMounted(() => void (page.visible && handler()))
}

export const onHide = (handler: () => unknown) => void hear('hide', handler)

/** The page closes for good. Nothing of it is on the screen when the next page loads. */
export const onUnload = (handler: () => unknown) => void hear('unload', handler)

/**
 * Someone wants to go back, by the title bar, the phone's key or a swipe. The innermost handler is asked first;
 * one that answers true holds the page.
 */
export const onBack = (handler: () => boolean | void) => void hear('back', handler)

/** The page is left only by its user while this is true: notices wait at the top of the screen. */
export function holdPage(isFilled: () => boolean) {
  const { filled } = usePage()
  filled.add(isFilled)
  onScopeDispose(() => filled.delete(isFilled))
}

/** The page was pulled down. The refresh ends when the handler's promise settles. */
export const onPullDown = (handler: () => unknown) => void hear('pullDown', handler)
export const onReachBottom = (handler: () => unknown) => void hear('reachBottom', handler)
export const onScroll = (handler: (top: number) => unknown) => void hear('scroll', handler)
export const onTitleButton = (handler: (...button: PageEvents['titleButton']) => unknown) =>
  void hear('titleButton', handler)
export const onResize = (handler: () => unknown) => void hear('resize', handler)

/**
 * What the page shows may have changed: another page called `markBelow`, or something was sent whose outcome was unknown
 * until now. The page hears it at once, or as soon as it shows. Lists and `useFresh` ask anew by themselves.
 */
export const onRefresh = (handler: () => unknown) => void hear('refresh', handler)

/** Has the pages below this one ask anew when they show: one, or as many as given. */
export function markBelow(page: OpenPage, pages = 1) {
  const at = Math.max(0, stack.value.indexOf(page))
  for (const below of stack.value.slice(Math.max(0, at - pages), at)) below.refresh()
}

/** Offers an operation to the pages above, for as long as the component lives. */
export function offer(name: string, operation: (...args: never[]) => unknown) {
  const page = usePage()
  page.offers.set(name, operation)
  onScopeDispose(() => void page.offers.delete(name))
}

/** Calls an operation that the page below offers; nothing happens when it offers none. */
export function callBelow(page: OpenPage, name: string, ...args: unknown[]): unknown {
  const below = stack.value[stack.value.indexOf(page) - 1]
  return below?.offers.get(name)?.(...(args as never[]))
}

/** Keeps the page from scrolling while the answer is not called; a component's end calls it too. */
export function lockScroll(page: OpenPage): () => void {
  page.locks.value++
  let held = true
  return () => {
    if (held) page.locks.value--
    held = false
  }
}

/** Scrolls the page to a height, or to the first element that a selector finds in it. */
export function scrollPage(page: OpenPage, to: number | string, smooth = true) {
  const scroller = page.scroller
  if (!scroller) return
  const element = typeof to === 'string' ? scroller.querySelector(to) : undefined
  if (typeof to === 'string' && !element) return
  const top = element
    ? scroller.scrollTop + element.getBoundingClientRect().top - scroller.getBoundingClientRect().top
    : Number(to)
  scroller.scrollTo({ top, behavior: smooth ? 'smooth' : 'instant' })
}
