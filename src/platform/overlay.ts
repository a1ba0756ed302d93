import { defineComponent, h, markRaw, shallowRef, watch, type Component } from 'vue'
import { hideLoading, showLoading, toast } from './feedback/notice'
import { noNetwork } from './network/failure'
import type { OpenPage } from './pages/page'
import { holdBack, isCovered, topPage } from './pages/stack'
import { restTaps, resting } from './taps'

interface Overlay {
  id: number
  component: Component
  props: Record<string, unknown>
  close: (result?: unknown) => void
  stays: () => boolean
  /** What it lies on. A page that opens above that one hides it until it closes. */
  page?: OpenPage
}

const overlays = shallowRef<readonly Overlay[]>([])
watch(overlays, () => restTaps(), { flush: 'sync' })
let count = 0

/**
 * Lays a component over the page on top and waits until it emits `close` with its result. Going back closes it
 * without one, unless `stays` says that it must be answered.
 */
export function openOverlay<T>(
  component: Component,
  props: Record<string, unknown> = {},
  stays: () => boolean = () => false,
): { result: Promise<T | undefined>; close: (result?: T) => void } {
  let settle: (result: T | undefined) => void
  const result = new Promise<T | undefined>((resolve) => (settle = resolve))
  const id = ++count
  const release = holdBack(() => {
    if (!stays()) close()
    return true
  })
  const close = (value?: T) => {
    release()
    overlays.value = overlays.value.filter((overlay) => overlay.id !== id)
    settle(value)
  }
  const overlay = { id, component: markRaw(component), props, stays, close: close as Overlay['close'] }
  overlays.value = [...overlays.value, { ...overlay, page: topPage() }]
  return { result, close }
}

/**
 * Takes away what keeps the screen: loading notices, and overlays that must be answered or wait for their outcome.
 * Whoever that was for has left.
 */
export function freeScreen() {
  hideLoading()
  for (const { stays, close } of overlays.value) if (stays()) close()
}

/** Closes all that lies over a page whose subject is gone. */
export function clearOverlays(page: OpenPage) {
  for (const overlay of overlays.value) if (overlay.page === page) overlay.close()
}

let latest = 0

/** Lays a component over all pages that is too heavy for the app's start, or needed by few: it is loaded first. */
export async function openLater<T>(
  load: () => Promise<{ default: Component }>,
  props: Record<string, unknown> = {},
): Promise<T | undefined> {
  const own = ++latest
  const page = topPage()
  showLoading()
  const loaded = await load().catch(() => undefined)
  // Another tap came while this one waited.
  if (own !== latest) return undefined
  hideLoading()
  if (topPage() !== page) return undefined
  if (loaded) return openOverlay<T>(loaded.default, props).result
  toast(noNetwork)
}

/** Draws the open overlays, the newest on top, and over all the shield that taps rest on. */
export const OverlayHost = defineComponent({
  name: 'OverlayHost',
  setup: () => () => [
    ...overlays.value.map(({ id, component, props, close, page }) =>
      h(component, { key: id, ...props, style: isCovered(page) ? 'display: none' : '', onClose: close }),
    ),
    // A field keeps its focus, and with it the keyboard.
    resting.value &&
      h('div', { key: 'shield', class: 'shield', onMousedown: (event: Event) => event.preventDefault() }),
  ],
})
