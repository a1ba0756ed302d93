import { computed, watch } from 'vue'
import { untilOnline } from '@/platform/network'
import { getIncompleteMessage } from '@/utils/api/assistant'
import type { Reading } from './reading'
import { caughtUp, isUnfinished, type Rows } from './rows'

/** Answers that the server goes on writing without us are asked for until they are complete. */
export function useFollowing({ rows, rowOf, change, isLeft }: Rows, reading: Reading) {
  async function follow(key: string) {
    // Somebody reads what is being written: it never comes much later than it is there.
    for (let wait = 1000; ; wait = Math.min(2 * wait, 5000)) {
      await untilOnline()
      const row = rowOf(key)
      if (isLeft() || !row?.id || !isUnfinished(row)) return
      const reply = await getIncompleteMessage(row.id).catch(() => undefined)
      const now = rowOf(key)
      if (!isLeft() && reply?.data && now && isUnfinished(now)) {
        const next = caughtUp(now, reply.data)
        change(key, () => next)
        // It has been read while it was written.
        if (!isUnfinished(next)) reading.report()
      }
      await new Promise((resolve) => setTimeout(resolve, wait))
    }
  }

  const unfinished = computed(() => rows.value.filter(isUnfinished).at(-1)?.key)
  watch(unfinished, (key) => key && follow(key))
}
