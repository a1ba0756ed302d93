/** A finger that has moved this far has shown where it goes. */
const sure = 4

export type Way = 'down' | 'up' | 'left' | 'right'

/** The way of a finger that began to move; none until that is clear. */
export function wayOf(start: Touch, now: Touch): Way | undefined {
  const [x, y] = [now.clientX - start.clientX, now.clientY - start.clientY]
  if (Math.hypot(x, y) < sure) return undefined
  if (Math.abs(x) >= Math.abs(y)) return x > 0 ? 'right' : 'left'
  return y > 0 ? 'down' : 'up'
}

/** Whether something under the finger follows it itself: a list that scrolls, a drawing, a map. */
export function followsFinger(target: EventTarget | null, page: Element, way: 'x' | 'y'): boolean {
  if (!(target instanceof Element) || target === page) return false
  const { touchAction, overflowX } = getComputedStyle(target)
  const drawn = /none|pan|zoom/.test(touchAction) && !touchAction.includes(`pan-${way}`)
  const scrolls =
    way === 'y'
      ? target.scrollTop > 0
      : target.scrollWidth > target.clientWidth && /auto|scroll/.test(overflowX)
  return drawn || scrolls || target.matches('[type=range]') || followsFinger(target.parentElement, page, way)
}
