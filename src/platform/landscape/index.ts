import { computed, shallowReactive, watch } from 'vue'
import { lockOrientation } from '../device/phone'
import type { OpenPage } from '../pages'
import { askBack, topPage } from '../pages/stack'
import './landscape.css'

/*
 * Pages that lie on their side. The phone is turned where it lets us; where it doesn't, all that it shows is turned,
 * questions and notices included.
 */

const lying = shallowReactive(new Set<OpenPage>())
const landscape = computed(() => {
  const page = topPage()
  return !!page && lying.has(page)
})

/** Lets a page lie on its side whenever it is on top, until the answer is called. */
export function layDown(page: OpenPage): () => void {
  lying.add(page)
  return () => void lying.delete(page)
}

const root = document.documentElement
// A keyboard that takes half of an upright phone doesn't make it lie.
const upright = window.matchMedia('(max-aspect-ratio: 7/5)')
const desk = window.matchMedia('(min-width: 600px) and (pointer: fine)')

function showShape() {
  root.classList.toggle('landscape', landscape.value)
  root.classList.toggle('upright', upright.matches && !desk.matches)
}
upright.addEventListener('change', showShape)
desk.addEventListener('change', showShape)

let turning = Promise.resolve(false)
watch(
  landscape,
  (lies) => {
    showShape()
    turning = turning.then(() => lockOrientation(lies ? 'landscape' : 'portrait'))
    topPage()?.tell('resize')
  },
  { flush: 'sync' },
)

// The phone's back key leaves the full screen first, which only the turning needed.
document.addEventListener('fullscreenchange', () => {
  if (!document.fullscreenElement && landscape.value) void turning.then((held) => held && askBack())
})

/** These work out by themselves where the finger is on them. */
const skilled = 'canvas, svg'

/** Where everything is turned, a finger that moves down the page moves to the left of the screen. */
function turnTouches() {
  const { clientX, clientY } = Object.getOwnPropertyDescriptors(Touch.prototype)
  const turned = ({ target }: Touch) =>
    landscape.value &&
    root.classList.contains('upright') &&
    !(target instanceof Element && target.closest(skilled))
  Object.defineProperties(Touch.prototype, {
    clientX: {
      ...clientX,
      get(this: Touch): number {
        return (turned(this) ? clientY : clientX).get!.call(this)
      },
    },
    clientY: {
      ...clientY,
      get(this: Touch): number {
        return turned(this) ? window.innerWidth - clientX.get!.call(this) : clientY.get!.call(this)
      },
    },
  })
}
if ('Touch' in window) turnTouches()
