import { loginTurn } from '@/session'

const lines = new Map<string, Promise<unknown>>()
// What waits for an answer to somebody who has left waits forever.
loginTurn.on(() => lines.clear())

/** Does the work of a line one after the other. What fails lets the next pass. */
export function inTurn<T>(line: string, work: () => Promise<T>): Promise<T> {
  const own = (lines.get(line) ?? Promise.resolve()).then(work, work)
  lines.set(line, own)
  return own
}
