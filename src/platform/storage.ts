/** Key-value storage, read at once. Values keep their kind; a text that another program wrote comes as it is. */
export interface KeyValueStore {
  get<T = unknown>(key: string): T | undefined
  /** A text, or the empty text for anything else. */
  text(key: string): string
  set(key: string, value: unknown): void
  remove(...keys: string[]): void
  keys(): string[]
}

function keyValueStore(place: () => Storage): KeyValueStore {
  const get = <T>(key: string): T | undefined => {
    const stored = place().getItem(key)
    if (stored === null) return undefined
    try {
      return JSON.parse(stored) as T
    } catch {
      return stored as T
    }
  }
  return {
    get,
    text(key) {
      const value = get(key)
      return typeof value === 'string' ? value : ''
    },
    set(key, value) {
      if (value === undefined) place().removeItem(key)
      else place().setItem(key, JSON.stringify(value))
    },
    remove: (...keys) => keys.forEach((key) => place().removeItem(key)),
    keys: () => Object.keys(place()),
  }
}

/** Stays on the phone until it is removed. */
export const storage = keyValueStore(() => localStorage)

/** Lasts for one run of the app, a reload included. */
export const runStorage = keyValueStore(() => sessionStorage)
