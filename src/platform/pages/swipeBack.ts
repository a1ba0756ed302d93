import { isIos } from '../device/phone'
import { followsFinger, wayOf } from './finger'
import { askBack, stack } from './stack'

const edge = 24
const far = 70

let swipedAt = -Infinity
/** Safari goes back by the same swipe, and comes a moment later: whoever swipes once wants one step. */
export const hasSwiped = () => performance.now() - swipedAt < 1000

/** People go back by a swipe from the left edge where their phone has no key for it. Others' phones do it themselves. */
export function swipeBack() {
  if (!isIos) return {}
  let start: Touch | undefined
  let meant = false
  return {
    onTouchstartPassive(event: TouchEvent) {
      const [touch, another] = event.touches
      const stage = event.currentTarget as HTMLElement
      const atEdge = touch && !another && touch.clientX - stage.getBoundingClientRect().left < edge
      start = atEdge && !followsFinger(event.target, stage, 'x') ? touch : undefined
      meant = false
    },
    onTouchmovePassive(event: TouchEvent) {
      const [touch, another] = event.touches
      if (!start || !touch || meant) return
      const way = wayOf(start, touch)
      meant = way === 'right'
      if (another || event.defaultPrevented || (way && !meant)) start = undefined
    },
    onTouchendPassive(event: TouchEvent) {
      const end = event.changedTouches[0]
      if (start && meant && end && stack.value.length > 1) {
        const across = end.clientX - start.clientX
        // A left thumb that scrolls swings out to the side as well.
        if (across > far && across > 2 * Math.abs(end.clientY - start.clientY)) {
          swipedAt = performance.now()
          askBack()
        }
      }
      start = undefined
    },
    onTouchcancelPassive: () => (start = undefined),
  }
}
