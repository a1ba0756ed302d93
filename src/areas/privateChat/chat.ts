import { shallowRef, watch } from 'vue'
import { useHistory } from '@/composables/history'
import { onShow } from '@/platform/pages'
import { friendOf } from '@/services/privateChat'
import * as history from '@/services/privateChat/history'
import type { Row } from '@/services/privateChat/history/sqlite'
import { BD, full } from '@/services/privateChat/history/database'
import { historyChanged, isSending, ownId } from '@/services/privateChat/messages'

const portion = 40

export interface ShownMessage extends history.ChatMessageRow {
  state: 'sent' | 'sending' | 'failed'
}

const shownOf = (row: history.ChatMessageRow): ShownMessage => ({
  ...row,
  state: row.sendtype !== 'error' ? 'sent' : isSending(row.id) ? 'sending' : 'failed',
})
const shownIn = (rows: readonly Row[] = []) => history.asMessages(rows).map(shownOf)

/** Who somebody is, by what they wrote or as a friend; nothing for a stranger. */
export async function peerOf(id: string): Promise<history.Peer | undefined> {
  const found = BD.run(...history.peer(ownId(), id))
  // Of somebody new, a full phone can't begin to note anything.
  const [written] = (await found.catch((reason) => (full.value ? [] : Promise.reject(reason))))
    .slice(-2)
    .flat()
  if (written) return history.asPeer(id, written)
  const friend = await friendOf(id)
  return friend && { id, name: friend.friendName, avater: friend.avater }
}

/** The messages with somebody, as the phone keeps them: the latest first, earlier ones on demand. */
export function usePrivateChat(peer: history.Peer) {
  const rows = shallowRef<readonly ShownMessage[]>([])

  const earlier = useHistory(rows, async () => {
    const own = ownId()
    const place = rows.value[0]?.place ?? Number.MAX_SAFE_INTEGER
    const latest = history.before(own, peer.id, place, portion)
    // A full phone can't note that the chat was opened, and shows it all the same.
    await BD.run(...history.ensure(own, peer)).catch((reason) => full.value || Promise.reject(reason))
    const found = shownIn((await BD.run(latest))[0]).reverse()
    return { found, hasMore: found.length === portion }
  })
  const opened = earlier.more()
  watch(full, (now) => !now && earlier.failure !== undefined && earlier.more())

  /** What is shown follows the history: new messages, sent ones, failed ones. */
  async function renew() {
    await opened
    if (earlier.failure) return
    const own = ownId()
    const from = rows.value[0]?.place ?? 1
    const [found] = await BD.run(history.after(own, peer.id, from - 1))
    // Earlier ones may have come meanwhile.
    rows.value = [...rows.value.filter(({ place }) => place < from), ...shownIn(found)]
    await BD.run(history.setUnread(own, peer.id, '0'))
    historyChanged.emit(undefined)
  }
  const follow = () => void renew().catch((reason) => console.error('The chat history failed:', reason))
  onShow(follow)
  historyChanged.on((id) => id === peer.id && follow())

  return { rows, earlier }
}
