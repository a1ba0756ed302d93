import { secondsOf } from '@/functions/times'
import { usersBasic } from '../api/users'
import { onEraEnd } from '../calls/era'
import { listOf, sameId, type Id } from '../records'
import { users } from '../state'
import { userActive } from '../topics'
import type { UserBasic } from './types'

export function saveUserBasic(arriving: Partial<UserBasic> & { userId: number }) {
  const data = { ...users.get(arriving.userId), ...arriving }
  users.set(data)
  userActive.emit({ type: 'cache', data })
}

const fresh = (user: UserBasic | undefined) => user?._time !== undefined && secondsOf() - user._time <= 30

/** Who is asked for next, and whether a request is under way. */
const waiting = new Set<string>()
let busy = false
onEraEnd(() => waiting.clear())

async function fetchUsers(ids: readonly string[]) {
  const { data } = await usersBasic(ids.map(Number))
  const _time = secondsOf()
  for (const id of ids) {
    // Whoever asked for them meanwhile hears this answer, too.
    waiting.delete(id)
    const record = listOf(data).find(({ userId }) => sameId(userId, id))
    // Somebody whom the server doesn't know is not asked for again at once.
    saveUserBasic({ ...(record ?? { userId: Number(id), email: '' }), _time })
  }
}

/** Announces somebody's basic record on `userActive`. Those who are asked for together come in one request. */
export async function getUserBasic({ userId }: { userId: Id }): Promise<void> {
  const known = users.get(userId)
  if (known && fresh(known)) return userActive.emit({ type: 'cache', data: known })
  waiting.add(String(userId))
  if (busy) return
  busy = true
  // The avatars of a page appear together.
  await new Promise((resolve) => setTimeout(resolve))
  while (waiting.size) {
    const ids = [...waiting].slice(0, 30)
    ids.forEach((id) => waiting.delete(id))
    await fetchUsers(ids).catch((failure) => console.warn('No basic records:', failure))
  }
  busy = false
}
