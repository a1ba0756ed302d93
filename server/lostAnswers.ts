import { Readable } from 'node:stream'
import { file } from './answers.ts'
import type { Person } from './site/people.ts'

/** Whose next message arrives, while its answer gets lost. */
const losing = new Set<Person>()

export const loseNextAnswer = (person: Person) => void losing.add(person)

/** Begins to answer and breaks off. Without a beginning, browsers would send the message a second time by themselves. */
function* brokenOff() {
  yield '{'
  throw new Error('This answer gets lost on purpose')
}

/** The answer to somebody, unless it is to get lost. */
export const answerTo = (person: Person, answer: unknown) =>
  losing.delete(person) ? file('application/json', Readable.from(brokenOff())) : answer
