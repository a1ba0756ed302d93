/*
 * A file of a few KB can be a picture that takes 2 GB of memory once it is drawn, and a phone that has less ends the app.
 * How many pixels it has is known before that.
 */

/** More than the cameras of most phones make. Each takes four bytes. */
export const mostPixels = 55_000_000

/** What to do with pictures that may still be coming, if they are too large. */
const waiting = new WeakMap<HTMLImageElement, () => void>()
/** Of those, the ones in sight or soon. The others aren't drawn, and some load only when somebody comes near. */
const near = new Set<HTMLImageElement>()
const sight = new IntersectionObserver(
  (entries) => {
    for (const { target, isIntersecting } of entries) {
      if (isIntersecting) attend(target as HTMLImageElement)
      else near.delete(target as HTMLImageElement)
    }
  },
  { rootMargin: '200%', scrollMargin: '200%' } as IntersectionObserverInit,
)

let isLooking = false
function look() {
  for (const image of near) {
    const isLarge = image.naturalWidth * image.naturalHeight > mostPixels
    if (!isLarge && !image.complete) continue
    near.delete(image)
    sight.unobserve(image)
    if (isLarge) waiting.get(image)?.()
  }
  isLooking = near.size > 0
  // Each frame, as the end of the loading may come after the drawing.
  if (isLooking) requestAnimationFrame(look)
}

function attend(image: HTMLImageElement) {
  near.add(image)
  if (!isLooking) queueMicrotask(look)
  isLooking = true
}

/** Comes right after the picture has got its address. */
export function whenTooLarge(image: HTMLImageElement, act: () => void) {
  waiting.set(image, act)
  sight.observe(image)
  attend(image)
}
