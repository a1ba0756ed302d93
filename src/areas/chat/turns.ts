import { loginTurn } from '@/session'

const lines = new Map<string, Promise<void>>()
// What waits for an answer to somebody who has left waits forever.
loginTurn.on(() => lines.clear())

/**
 * Does the work of a line one after the other. The next one begins when this has ended or failed, or when it lets the
 * others `pass`.
 */
export function inTurn<T>(line: string, work: (pass: () => void) => Promise<T>): Promise<T> {
  const before = lines.get(line) ?? Promise.resolve()
  let pass = () => {}
  const turn = new Promise<void>((resolve) => (pass = resolve))
  lines.set(line, turn)
  void turn.then(() => lines.get(line) === turn && lines.delete(line))
  const own = before.then(() => work(pass))
  own.then(pass, pass)
  return own
}
