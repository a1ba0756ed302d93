import { NoReply } from '@/platform/network'

/*
 * A person or a project is over as soon as the next one takes its place. What was asked before says nothing about
 * the present any more, and must not hold it up.
 */
type Era = 'person' | 'project'

let ending = new AbortController()
const endings: ((over: Era) => void)[] = []

/** Aborted once the present person or project is over. */
export const era = (): AbortSignal => ending.signal

/** Runs whenever one is over, to let go of what is under way. The end of a person is that of their project too. */
export const onEraEnd = (letGo: (over: Era) => void) => void endings.push(letGo)

export function endEra(over: Era) {
  ending.abort()
  ending = new AbortController()
  endings.forEach((letGo) => letGo(over))
}

const running = new Map<string, Promise<unknown>>()
onEraEnd(() => running.clear())

/** Whoever asks for the same while it is under way gets the same outcome. */
export function sharing<T>(key: string, ask: () => Promise<T>): Promise<T> {
  const present = running.get(key) as Promise<T> | undefined
  if (present) return present
  const asked = ask().finally(() => {
    if (running.get(key) === asked) running.delete(key)
  })
  running.set(key, asked)
  return asked
}

/** Whether something of this key is under way. */
export const isRunning = (key: string) => running.has(key)

/** Waits for what is under way with these keys, whatever comes of it. */
export const settled = (...keys: string[]) => Promise.allSettled(keys.map((key) => running.get(key)))

/**
 * Asks because of news. What is under way may have been answered before them, so it is waited for; whoever waits
 * meanwhile shares the next answer.
 */
export async function askAgain<T>(key: string, ask: () => Promise<T>): Promise<T> {
  const own = era()
  await settled(key)
  if (own.aborted) throw new NoReply('aborted')
  return sharing(key, ask)
}

/** Waits; answers false when the person or project is over by then. */
export async function pause(milliseconds: number): Promise<boolean> {
  const own = era()
  await new Promise((resolve) => setTimeout(resolve, milliseconds))
  return !own.aborted
}
