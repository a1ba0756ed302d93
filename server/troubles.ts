import { personOf, type Person } from './site/people.ts'

/** What goes wrong with a call: it is refused, its answer gets lost, or is late by so many seconds. */
export type Kind = 'refused' | 'lost' | number

interface Trouble {
  kind: Kind
  /** Without it, the first call that has the trouble ends it. */
  until?: number
}

/**
 * Whose calls, and which: the id of a person, and a part of the call's name, such as `1001 POST /app-api/company/save`.
 * Without an id they are everybody's, without a part all.
 */
export type Target = `${string} ${string}`

export const sidesOf = (target: string): [who: Person | undefined, part: string] => {
  const [id = '', ...part] = target.split(' ')
  return [personOf(id), part.join(' ')]
}

export const troubles = new Map<Target, Trouble>()

/** The latest first: here people find the one that they want to disturb. */
export let lastCalls: readonly Target[] = []

/** What is to go wrong with a call that has just come in. */
export function troubleOf(who: Person | undefined, name: string): Kind | undefined {
  const call: Target = `${who?.id ?? ''} ${name}`
  lastCalls = [call, ...lastCalls.filter((one) => one !== call)].slice(0, 8)
  for (const [target, { kind, until }] of troubles) {
    const [person, part] = sidesOf(target)
    const isOver = until !== undefined && until < Date.now()
    const isMet = !isOver && (!person || person === who) && name.includes(part)
    if (isOver || (isMet && until === undefined)) troubles.delete(target)
    if (isMet) return kind
  }
  return undefined
}
