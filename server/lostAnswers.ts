import { disconnect } from './lines.ts'
import type { Person } from './site/people.ts'

/** Whose next message arrives, while its answer gets lost. */
const losing = new Set<Person>()

export const loseNextAnswer = (person: Person) => void losing.add(person)

/** Hangs up on somebody whose answer is to get lost. */
export function dropAnswer(person: Person) {
  if (losing.delete(person)) disconnect(person)
}
