import { shallowReactive } from 'vue'

/** How many operations run under a key: a message, a task, a page of a chat. */
const loads = shallowReactive(new Map<string, number>())

function count(key: string, step: number) {
  const next = (loads.get(key) ?? 0) + step
  if (next) loads.set(key, next)
  else loads.delete(key)
}

/** Whether something runs under the key. */
export const isLoad = (key: string): boolean => (loads.get(key) ?? 0) > 0

/** Marks a key as busy; with a delay, what ends before it never shows. */
export function setLoad(load: string | { key: string; delay: number }) {
  if (typeof load === 'string') count(load, 1)
  else setTimeout(() => count(load.key, 1), load.delay)
}

/** Takes back one `setLoad`, also one that still waits for its delay. */
export const cancelLoad = (key: string) => count(key, -1)
