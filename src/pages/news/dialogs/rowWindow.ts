import { onMounted, shallowReactive, watch, type Ref } from 'vue'
import { onResize, onScroll, onShow, scrollPage, usePage } from '@/platform/pages'

/** Rows beyond the screen on either side, so that a quick scroll doesn't outrun the drawing. */
const spare = 8
/** The window moves by so many rows at a time. */
const step = 4

/**
 * Tells which rows of a long list lie near the screen: of hundreds a cheap phone draws some thirty. All rows have
 * the same height.
 */
export function useRowWindow(list: Readonly<Ref<HTMLElement | null>>, height: number) {
  const page = usePage()
  const rows = shallowReactive({ from: 0, to: 2 * spare })

  /** How far the list's beginning lies above the screen's. */
  const above = () =>
    (page.scroller?.getBoundingClientRect().top ?? 0) - (list.value?.getBoundingClientRect().top ?? 0)

  function look() {
    if (!page.scroller || !list.value) return
    const first = Math.floor((above() / height - spare) / step) * step
    const count = Math.ceil(page.scroller.clientHeight / height) + 2 * spare + step
    rows.from = Math.max(0, first)
    rows.to = Math.max(0, first) + count
  }
  onMounted(look)
  watch(list, look, { flush: 'post' })
  onScroll(look)
  onResize(look)
  onShow(look)

  /** Scrolls only if the row is out of sight, below whatever sticks to the top. */
  function reveal(index: number, covered: number) {
    const { scroller } = page
    if (!scroller) return
    const top = index * height - above()
    const end = scroller.clientHeight - 2 * height
    if (top < covered) scrollPage(page, scroller.scrollTop + top - covered, false)
    else if (top > end) scrollPage(page, scroller.scrollTop + top - end, false)
  }
  return { rows, reveal }
}
