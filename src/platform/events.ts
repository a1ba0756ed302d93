import { getCurrentScope, onScopeDispose } from 'vue'

type Listener<T> = (payload: T) => void

export interface Topic<T> {
  emit(payload: T): void
  /** Hears what comes from now on. Ends with the component that listens, or when the answer is called. */
  on(listener: Listener<T>): () => void
}

const listeners = new Map<string, Set<Listener<never>>>()

/** An app-wide event by its name. Whoever names it first gives it its payload's type and exports it. */
export function topic<T = void>(name: string): Topic<T> {
  const all = () => {
    let set = listeners.get(name) as Set<Listener<T>> | undefined
    if (!set) listeners.set(name, (set = new Set<Listener<T>>()) as Set<Listener<never>>)
    return set
  }
  return {
    emit(payload) {
      for (const listener of [...all()]) {
        try {
          listener(payload)
        } catch (failure) {
          console.error(`A listener of "${name}" failed`, failure)
        }
      }
    },
    on(listener) {
      // Wrapped, so that the same function can listen twice and each removes only itself.
      const own: Listener<T> = (payload) => listener(payload)
      all().add(own)
      const stop = () => void all().delete(own)
      if (getCurrentScope()) onScopeDispose(stop)
      return stop
    },
  }
}
