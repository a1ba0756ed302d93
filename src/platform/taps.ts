import { shallowRef } from 'vue'

/** Longer than a glove takes to hit twice, shorter than anyone needs to read and answer. */
const bounce = 300

/** Whatever is tapped now was meant for what stood there before. `OverlayHost` lays a shield over it. */
export const resting = shallowRef(false)

let end: ReturnType<typeof setTimeout> | undefined

/** Something else stands under the finger: the second hit of a double tap must not reach it. */
export function restTaps(milliseconds = bounce) {
  clearTimeout(end)
  resting.value = true
  end = setTimeout(() => (resting.value = false), milliseconds)
}
