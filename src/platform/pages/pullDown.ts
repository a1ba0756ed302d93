import { onBeforeUnmount, onMounted, shallowRef, type ShallowRef } from 'vue'
import { followsFinger, wayOf } from './finger'
import type { OpenPage } from './page'

const trigger = 56
const resting = 48

/** Pulling the page down from its top asks the page for a refresh; the ring turns until it is done. */
export function usePullDown(page: OpenPage, scroller: Readonly<ShallowRef<HTMLElement | null>>) {
  const height = shallowRef(0)
  const refreshing = shallowRef(false)
  let start: Touch | undefined
  let pulled = false

  const begin = (event: TouchEvent) => {
    const box = scroller.value
    const atTop = box?.scrollTop === 0 && !followsFinger(event.target, box, 'y')
    const free = !refreshing.value && !page.locks.value && event.touches.length === 1
    start = atTop && free ? event.touches[0] : undefined
    pulled = false
  }

  /** Its first move decides for whom the finger is: what isn't a pull scrolls, also back to the top. */
  const decide = (event: TouchEvent) => {
    const way = wayOf(start!, event.touches[0]!)
    pulled = way === 'down' && event.cancelable && !event.defaultPrevented
    if (way && !pulled) start = undefined
  }

  const move = (event: TouchEvent) => {
    if (start && !pulled) decide(event)
    if (!start || !pulled) return
    // The page itself must not scroll or bounce while it is pulled.
    if (event.cancelable) event.preventDefault()
    const way = event.touches[0]!.clientY - start.clientY
    height.value = Math.max(0, Math.min(way * 0.4, trigger * 1.6))
  }

  const end = async () => {
    if (!start) return
    start = undefined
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

  /** The phone took the finger for something else. */
  const letGo = () => {
    if (start) height.value = 0
    start = undefined
  }

  onMounted(() => {
    const box = scroller.value
    if (!box || !page.bar.enablePullDownRefresh) return
    box.addEventListener('touchstart', begin, { passive: true })
    box.addEventListener('touchmove', move, { passive: false })
    box.addEventListener('touchend', end)
    box.addEventListener('touchcancel', letGo)
  })
  onBeforeUnmount(() => (start = undefined))

  return { height, refreshing }
}
