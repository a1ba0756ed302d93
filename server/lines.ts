import type { Socket } from 'node:net'
import type { Person } from './site/people.ts'

/** Each open connection, by the person whose phone asked over it last. */
const lines = new Map<Socket, Person | undefined>()
const offlineUntil = new Map<Person, number>()

/** Notes who asks over a connection. Tells whether they may: otherwise nothing must answer them. */
export function connects(person: Person | undefined, line: Socket): boolean {
  if (person && Date.now() < (offlineUntil.get(person) ?? 0)) {
    line.destroy()
    return false
  }
  if (!lines.has(line)) line.once('close', () => lines.delete(line))
  lines.set(line, person)
  return true
}

/** Tears down every connection of a person, and refuses new ones for some seconds: a dead spot on the site. */
export function disconnect(person: Person, seconds = 0) {
  offlineUntil.set(person, Date.now() + seconds * 1000)
  for (const [line, holder] of lines) if (holder === person) line.destroy()
}
