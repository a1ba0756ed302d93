import { onBeforeUnmount, onMounted, shallowRef, type ShallowRef } from 'vue'
import type { OpenPage } from './page'

const trigger = 56
const resting = 48

/** A list inside the page that is scrolled down moves first. */
function movesInside(target: EventTarget | null, page: Element): boolean {
  if (!(target instanceof Element) || target === page) return false
  return target.scrollTop > 0 || movesInside(target.parentElement, page)
}

/** Pulling the page down from its top asks the page for a refresh; the ring turns until it is done. */
export function usePullDown(page: OpenPage, scroller: Readonly<ShallowRef<HTMLElement | null>>) {
  const height = shallowRef(0)
  const refreshing = shallowRef(false)
  let from = -1

  const start = (event: TouchEvent) => {
    const box = scroller.value
    const atTop = box?.scrollTop === 0 && !movesInside(event.target, box)
    const free = !refreshing.value && !page.locks.value && event.touches.length === 1
    from = atTop && free ? event.touches[0]!.clientY : -1
  }

  const move = (event: TouchEvent) => {
    const way = from < 0 ? 0 : event.touches[0]!.clientY - from
    if (way <= 0) {
      if (height.value) height.value = 0
      return
    }
    // The page itself must not scroll or bounce while it is pulled.
    if (event.cancelable) event.preventDefault()
    height.value = Math.min(way * 0.4, trigger * 1.6)
  }

  const end = async () => {
    if (from < 0) return
    from = -1
    if (height.value < trigger) {
      height.value = 0
      return
    }
    refreshing.value = true
    height.value = resting
    await Promise.allSettled(page.tell('pullDown'))
    refreshing.value = false
    height.value = 0
  }

  onMounted(() => {
    const box = scroller.value
    if (!box || !page.bar.enablePullDownRefresh) return
    box.addEventListener('touchstart', start, { passive: true })
    box.addEventListener('touchmove', move, { passive: false })
    box.addEventListener('touchend', end)
    box.addEventListener('touchcancel', end)
  })
  onBeforeUnmount(() => (from = -1))

  return { height, refreshing }
}
