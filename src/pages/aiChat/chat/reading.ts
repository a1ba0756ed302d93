import { shallowRef } from 'vue'
import { updateReadStatus } from '@/utils/api/assistant'
import type { Shown } from './answer'
import type { Rows } from './rows'

/** Which answers count as read, here and on the server. */
export function useReading({ rows }: Rows, unread: number) {
  const unreadCount = shallowRef(unread)
  const readMsgIds = new Set<string | number>()
  // All of the visit: one report that is lost does no harm.
  const report = () =>
    void updateReadStatus([...readMsgIds]).catch((failure) => console.warn('Not marked as read:', failure))

  function markRead(seen: readonly Shown[]) {
    const fresh = seen.filter(({ type, id }) => type === 'REPLY' && id && !readMsgIds.has(id))
    for (const { id } of fresh) if (id) readMsgIds.add(id)
    const unread = new Set(fresh.filter(({ messageReadStatus }) => messageReadStatus !== 1))
    if (!unread.size) return
    rows.value = rows.value.map((row) => (unread.has(row) ? { ...row, messageReadStatus: 1 } : row))
    unreadCount.value = Math.max(0, unreadCount.value - unread.size)
    report()
  }

  return {
    unreadCount,
    markRead,
    /** Somebody reads this answer while it is written. */
    reads: (id: string | number) => void readMsgIds.add(id),
    /** Tells the server of all that were read. */
    report,
  }
}

export type Reading = ReturnType<typeof useReading>
