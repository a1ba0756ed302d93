/*
 * Keeps the followers in memory: the sample ids become sets of people once at load, and both
 * lookups read these same sets.
 */
import { people, type Person } from './people.ts'

/** Who follows whom: the followers of each person. */
const followers = new Map<Person, Set<Person>>()

const seeds = [
  ['1002', '1001 1003 1010 1016'],
  ['1001', '1002 1003 1006 1007 1008 1011 1036'],
  ['1003', '1001 1011 1027'],
  ['1008', '1001 1012'],
]
for (const [id, ids = ''] of seeds) {
  const person = people.find((one) => one.id === id)
  if (person) followers.set(person, new Set(people.filter((one) => ids.split(' ').includes(one.id))))
}

/**
 * The set handed out is the stored one, kept even when new and empty, so whatever a caller adds to
 * it stays.
 */
export function followersOf(person: Person): Set<Person> {
  const known = followers.get(person) ?? new Set<Person>()
  followers.set(person, known)
  return known
}

export const followedBy = (person: Person) => people.filter((one) => followersOf(one).has(person))
