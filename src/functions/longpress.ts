import type { Directive } from 'vue'

type Callback = (point: Touch | MouseEvent, element: HTMLElement) => void

/**
 * What `v-longpress` takes: the callback, or it with its delay in milliseconds and how many pixels the finger may
 * stray meanwhile.
 */
export type LongPress = Callback | { callback: Callback; delay?: number; slack?: number }

const optionsOf = (value: LongPress) => {
  const { callback, delay, slack = 0 } = typeof value === 'function' ? { callback: value } : value
  if (typeof callback !== 'function') throw new Error('callback must be a function')
  return { callback, delay: delay || 500, slack }
}

class Press {
  touching = false
  fired = false
  begin: Touch | undefined
  timer: ReturnType<typeof setTimeout> | undefined

  constructor(
    readonly element: HTMLElement,
    public options: ReturnType<typeof optionsOf>,
  ) {}

  handleEvent(event: Event) {
    if (event.type === 'touchstart') this.start((event as TouchEvent).touches[0])
    else if (event.type === 'contextmenu') {
      swallow(event)
      if (!this.touching) this.options.callback(event as MouseEvent, this.element)
    } else if (event.type !== 'touchmove' || this.strays((event as TouchEvent).touches[0])) {
      // The end of a reported press is no tap, neither here nor on what the callback has laid under the finger.
      if (event.type === 'click' && this.fired) swallow(event)
      if (event.type === 'touchend' && this.fired) event.preventDefault()
      this.cancel()
    }
  }

  start(touch: Touch | undefined) {
    this.touching = true
    this.fired = false
    this.begin = touch
    this.timer ??= setTimeout(() => {
      this.timer = undefined
      this.fired = true
      if (touch) this.options.callback(touch, this.element)
    }, this.options.delay)
  }

  strays(touch: Touch | undefined): boolean {
    const { begin, options } = this
    if (!begin || !touch || !options.slack) return true
    const ways = [touch.clientX - begin.clientX, touch.clientY - begin.clientY]
    return ways.some((way) => Math.abs(way) > options.slack)
  }

  cancel() {
    clearTimeout(this.timer)
    this.timer = undefined
    this.touching = false
  }
}

function swallow(event: Event) {
  event.preventDefault()
  event.stopPropagation()
}

const events = ['contextmenu', 'touchstart', 'click', 'touchmove', 'touchend', 'touchcancel']
const presses = new WeakMap<HTMLElement, Press>()

/** Reports a press that is held. A movement ends it, so a scroll never counts as one. */
export const longpress: Directive<HTMLElement, LongPress> = {
  mounted(element, { value }) {
    const press = new Press(element, optionsOf(value))
    presses.set(element, press)
    for (const name of events) element.addEventListener(name, press, { passive: /start|move/.test(name) })
  },
  updated(element, { value }) {
    const press = presses.get(element)
    if (press) press.options = optionsOf(value)
  },
  unmounted(element) {
    const press = presses.get(element)
    if (!press) return
    press.cancel()
    for (const name of events) element.removeEventListener(name, press)
  },
}
