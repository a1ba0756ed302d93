import { onScopeDispose, shallowRef } from 'vue'

/** A tile rises when it is held this long, so that a quick tap doesn't make it jump. */
const dealy = 50
/** A finger never lies quite still: less than this is a tap. */
const still = 8
/** Whoever holds a tile this long wants to move it, and may think better of it. */
const long = 400

interface Lifted {
  index: number
  /** The tile under the finger, or -1. */
  over: number
  x: number
  y: number
}

/**
 * Lets a finger lift one of the elements that lie side by side and drop it on another. Put `grab` on their
 * `pointerdown`; a click after a drag or a long hold is none: `if (!drag.moved()) …`.
 */
export function useDragSort(drop: (from: number, to: number) => void) {
  const lifted = shallowRef<Lifted>()
  let moved = false
  let stop = () => {}

  function grab(index: number, event: PointerEvent) {
    stop()
    moved = false
    const tile = event.currentTarget as HTMLElement
    const tiles = [...(tile.parentElement?.children ?? [])]
    const under = ({ clientX, clientY }: PointerEvent) =>
      tiles.findIndex((other) => {
        const { left, right, top, bottom } = other.getBoundingClientRect()
        return other !== tile && clientX > left && clientX < right && clientY > top && clientY < bottom
      })

    const timer = setTimeout(() => (lifted.value = { index, over: -1, x: 0, y: 0 }), dealy)
    const move = (now: PointerEvent) => {
      const [x, y] = [now.clientX - event.clientX, now.clientY - event.clientY]
      moved ||= Math.hypot(x, y) > still
      if (lifted.value && moved) lifted.value = { index, over: under(now), x, y }
    }
    const end = (now: PointerEvent) => {
      moved ||= now.timeStamp - event.timeStamp > long
      const { over = -1 } = lifted.value ?? {}
      stop()
      if (over >= 0) drop(index, over)
    }

    tile.setPointerCapture(event.pointerId)
    tile.addEventListener('pointermove', move)
    tile.addEventListener('pointerup', end)
    tile.addEventListener('pointercancel', stopped)
    stop = () => {
      clearTimeout(timer)
      lifted.value = undefined
      tile.removeEventListener('pointermove', move)
      tile.removeEventListener('pointerup', end)
      tile.removeEventListener('pointercancel', stopped)
    }
  }
  const stopped = () => stop()
  onScopeDispose(stopped)

  return { lifted, grab, moved: () => moved }
}
