/*
 * Pictures share the line with what a page asks for. Those that are still on their way give it back when nobody looks at
 * them any more, and come again when they are seen.
 */
import { onBeforeUnmount, watch, type Ref } from 'vue'

const aside = new WeakMap<HTMLImageElement, string>()

function putAside(picture: HTMLImageElement) {
  const source = picture.getAttribute('src')
  if (picture.complete || !source) return
  aside.set(picture, source)
  picture.removeAttribute('src')
}

function bringBack(picture: HTMLImageElement) {
  const source = aside.get(picture)
  aside.delete(picture)
  // Its component may have given it another one meanwhile.
  if (source && !picture.hasAttribute('src')) picture.src = source
}

/** Only lazy ones have a place of their own, which stays while they are away. */
const lazy = 'img[loading=lazy]'

/** Pictures in a box load only while it shows, and those of a long list only near to what is in sight. */
export function usePictures(box: Readonly<Ref<HTMLElement | null>>, covered: () => boolean) {
  const all = (which = 'img') => box.value?.querySelectorAll<HTMLImageElement>(which) ?? []

  // Before the next layout, or the page would lose its place.
  watch(covered, (now) => all().forEach(now ? putAside : bringBack), { flush: 'post' })
  onBeforeUnmount(() => all().forEach(putAside))

  let waiting: ReturnType<typeof setTimeout> | undefined
  function look() {
    waiting = undefined
    if (!box.value || covered()) return
    const { top, bottom, height } = box.value.getBoundingClientRect()
    for (const picture of all(lazy)) {
      if (picture.complete && !aside.has(picture)) continue
      const place = picture.getBoundingClientRect()
      const isNear = place.bottom > top - height / 2 && place.top < bottom + height / 2
      ;(isNear ? bringBack : putAside)(picture)
    }
  }
  return { scrolled: () => (waiting ??= setTimeout(look, 200)) }
}
