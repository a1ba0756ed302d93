/** What scrolls an element: its page, or a sheet. */
function scrollerOf(element: Element): Element | null {
  for (let above = element.parentElement; above; above = above.parentElement)
    if (/auto|scroll/.test(getComputedStyle(above).overflowY)) return above
  return null
}

/** Tells whenever an element comes into sight or so many pixels near, and when it is far again. */
export function watchNear(element: Element, distance: number, tell: (isNear: boolean) => void): () => void {
  const observer = new IntersectionObserver(
    // A slow phone hands over several sightings at once.
    (sightings) => tell(sightings.at(-1)!.isIntersecting),
    { root: scrollerOf(element), rootMargin: `${distance}px 0px` },
  )
  observer.observe(element)
  return () => observer.disconnect()
}
