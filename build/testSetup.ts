import { vi } from 'vitest'

/** On a busy machine, what a test waits for takes its time. */
const { waitFor } = vi
vi.waitFor = (callback, options = 10_000) => waitFor(callback, options)

/** There are no threads here. The watchman of `platform/resting` says that nothing rests. */
globalThis.Worker ??= class {
  set onmessage(hear: (message: { data: unknown }) => void) {
    hear({ data: [] })
  }
  postMessage() {}
} as unknown as typeof Worker

/** Nothing comes into sight here. */
globalThis.IntersectionObserver ??= class {
  observe() {}
  unobserve() {}
} as unknown as typeof IntersectionObserver
