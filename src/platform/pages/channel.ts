import { getCurrentScope, onScopeDispose } from 'vue'

type Listener = (payload: never) => void

/** One end of the line between a page and the page that opened it. */
export interface Channel {
  emit(event: string, payload?: unknown): void
  /** What was sent before anyone listened is delivered to the first listener. */
  on<T = unknown>(event: string, listener: (payload: T) => void): () => void
}

class End implements Channel {
  other!: End
  private listeners = new Map<string, Set<Listener>>()
  private waiting = new Map<string, unknown[]>()

  emit(event: string, payload?: unknown) {
    this.other.receive(event, payload)
  }

  on<T>(event: string, listener: (payload: T) => void) {
    const own = ((payload: T) => listener(payload)) as Listener
    const all = this.listeners.get(event) ?? new Set()
    this.listeners.set(event, all.add(own))
    const missed = this.waiting.get(event) ?? []
    this.waiting.delete(event)
    for (const payload of missed) listener(payload as T)
    const stop = () => void all.delete(own)
    if (getCurrentScope()) onScopeDispose(stop)
    return stop
  }

  private receive(event: string, payload: unknown) {
    const all = this.listeners.get(event)
    if (all?.size) for (const listener of [...all]) listener(payload as never)
    else this.waiting.set(event, [...(this.waiting.get(event) ?? []), payload])
  }
}

/** The two ends of a new line: the opener's and the opened page's. */
export function channel(): [opener: Channel, opened: Channel] {
  const [opener, opened] = [new End(), new End()]
  opener.other = opened
  opened.other = opener
  return [opener, opened]
}
