import { onScopeDispose, shallowRef } from 'vue'

export interface TrackPoint {
  x: number
  y: 0
  /** Milliseconds since the drag began. */
  t: number
}

interface Way {
  /** The farthest place to the right. */
  end: () => number
  /** How many pixels a unit takes. */
  unit: () => number
  /** Whether the piece can be taken now. */
  free: () => boolean
  /** It was let go, away from home. */
  released: () => void
}

/** A piece that a finger drags to the right. Its places are in 1/750 of the screen's width, home is 0. */
export function useSlide({ end, unit, free, released }: Way) {
  const left = shallowRef(0)
  const returning = shallowRef(false)
  let drag: { from: number; left: number; unit: number } | undefined
  let track: TrackPoint[] = []
  let startTime = 0
  let homeTimer: ReturnType<typeof setTimeout> | undefined

  function press(event: PointerEvent) {
    if (!free()) return
    clearTimeout(homeTimer)
    returning.value = false
    ;(event.currentTarget as Element).setPointerCapture(event.pointerId)
    drag = { from: event.clientX, left: left.value, unit: unit() }
    startTime = Date.now()
    track = [{ x: 0, y: 0, t: 0 }]
  }

  function move(event: PointerEvent) {
    if (!drag) return
    left.value = Math.min(Math.max(drag.left + (event.clientX - drag.from) / drag.unit, 0), end())
    track.push({ x: Math.round(left.value), y: 0, t: Date.now() - startTime })
  }

  function release() {
    if (!drag) return
    drag = undefined
    if (left.value < 5) reset()
    else released()
  }

  /** Lets go of the piece where it is. */
  function stop() {
    clearTimeout(homeTimer)
    drag = undefined
  }

  function reset() {
    stop()
    returning.value = false
    left.value = 0
    track = []
  }

  function returnHome() {
    returning.value = true
    left.value = 0
    track = []
    clearTimeout(homeTimer)
    homeTimer = setTimeout(() => (returning.value = false), 320)
  }

  onScopeDispose(stop)
  return {
    left,
    returning,
    /** How the last drag went. */
    course: () => ({ track, startTime }),
    stop,
    reset,
    returnHome,
    /** For whatever the piece can be dragged by. */
    grip: { pointerdown: press, pointermove: move, pointerup: release, pointercancel: release },
  }
}
