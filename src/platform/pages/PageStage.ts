import {
  defineComponent,
  h,
  nextTick,
  setTransitionHooks,
  shallowRef,
  watch,
  type TransitionHooks,
} from 'vue'
import type { OpenPage } from './page'
import PageFrame from './PageFrame.vue'
import { livingPages, motion, stack } from './stack'
import { swipeBack } from './swipeBack'

const calm = window.matchMedia?.('(prefers-reduced-motion: reduce)')
const pace = (ms: number): KeyframeAnimationOptions => ({
  duration: calm?.matches ? 0 : ms,
  easing: 'cubic-bezier(0.2, 0.8, 0.2, 1)',
})
const outside = { transform: 'translateX(100%)' }
const inside = { transform: 'none' }

const slide = (page: HTMLElement, way: Keyframe[], ms: number, arrived: () => void) =>
  (page.animate(way, pace(ms)).onfinish = arrived)

/** A closed page is gone for the app at once; only its picture still slides out. */
const leaving: TransitionHooks = {
  mode: 'default',
  persisted: false,
  beforeEnter() {},
  enter() {},
  leave(element, remove) {
    const page = element as HTMLElement
    if (motion.value !== 'back' || page.dataset.covered !== undefined) {
      remove()
      return
    }
    page.inert = true
    slide(page, [inside, outside], 200, remove)
  },
  clone: () => leaving,
}

/** Draws every living page; only the top one is visible and takes part in layout. */
export default defineComponent({
  name: 'PageStage',
  setup() {
    /** The page below the one that slides in, to be seen until that has arrived. */
    const below = shallowRef<OpenPage>()

    watch(stack, async (_now, before) => {
      const how = motion.value
      below.value = how === 'forward' ? before.at(-1) : undefined
      await nextTick()
      const top = document.getElementById(stack.value.at(-1)?.id ?? '')
      if (!top) return
      if (how === 'forward') slide(top, [outside, inside], 220, () => (below.value = undefined))
      else if (how === 'fade') top.animate([{ opacity: 0.3 }, { opacity: 1 }], pace(100))
    })

    const swipe = swipeBack()
    return () =>
      h(
        'main',
        { class: 'page-stage', ...swipe },
        livingPages.value.map((page) => {
          const covered = page !== stack.value.at(-1) && page !== below.value
          const frame = h(PageFrame, { key: page.id, page, covered, top: page === stack.value.at(-1) })
          setTransitionHooks(frame, leaving)
          return frame
        }),
      )
  },
})
