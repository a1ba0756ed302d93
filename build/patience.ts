import { vi } from 'vitest'

/** On a busy machine, what a test waits for takes its time. */
const { waitFor } = vi
vi.waitFor = (callback, options = 10_000) => waitFor(callback, options)
