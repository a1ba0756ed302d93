import { sockets } from '../planSocket.ts'
import type { Person } from './people.ts'

/** Sends a push to somebody's phones. `target` is the path of the page that it opens, with its query. */
export const push = (person: Person, notice: { title: string; text: string; target: string }) =>
  sockets.tell(person, { type: 'push', data: notice })
