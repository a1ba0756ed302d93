import { computed, onMounted, onScopeDispose, shallowRef } from 'vue'
import { reasonOf } from '@/platform/feedback'
import { onShow } from '@/platform/pages'
import * as history from '@/services/privateChat/history'
import { BD } from '@/services/privateChat/history/database'
import { historyChanged, isSending, ownId } from '@/services/privateChat/messages'

const portion = 40

export interface ShownMessage extends history.ChatMessageRow {
  state: 'sent' | 'sending' | 'failed'
}

const stateOf = ({ id, sendtype }: history.ChatMessageRow): ShownMessage['state'] =>
  sendtype !== 'error' ? 'sent' : isSending(id) ? 'sending' : 'failed'

/** The messages with somebody, as the phone keeps them: the latest first, earlier ones on demand. */
export function usePrivateChat(peer: history.Peer) {
  const own = ownId()
  const rows = shallowRef<readonly ShownMessage[]>([])
  const loading = shallowRef(true)
  const failure = shallowRef<string>()
  const hasEarlier = shallowRef(true)
  let gone = false

  const place = computed(() => rows.value[0]?.place ?? Number.MAX_SAFE_INTEGER)

  async function earlier() {
    if (loading.value && rows.value.length) return
    loading.value = true
    failure.value = undefined
    try {
      const answers = await BD.run(
        ...history.ensure(own, peer),
        history.before(own, peer.id, place.value, portion),
      )
      const found = history.asMessages(answers.at(-1) ?? []).reverse()
      hasEarlier.value = found.length === portion
      const shown = found.map((row) => ({ ...row, state: stateOf(row) }))
      rows.value = [...shown, ...rows.value]
    } catch (reason) {
      failure.value = reasonOf(reason, '聊天记录没有打开')
    } finally {
      loading.value = false
    }
  }

  /** What is shown follows the history: new messages, sent ones, failed ones. */
  async function renew() {
    const first = rows.value[0]
    const [found = []] = await BD.run(history.after(own, peer.id, (first?.place ?? 1) - 1))
    if (!gone) rows.value = history.asMessages(found).map((row) => ({ ...row, state: stateOf(row) }))
    await read()
  }
  const read = () => BD.run(history.setUnread(own, peer.id, '0')).then(() => historyChanged.emit(undefined))

  const tried = (work: () => Promise<unknown>) => () =>
    void work().catch((reason) => console.error('The chat history failed:', reason))
  onMounted(async () => {
    await earlier()
    tried(read)()
  })
  onShow(tried(async () => rows.value.length && renew()))
  const stop = historyChanged.on((id) => id === peer.id && tried(renew)())
  onScopeDispose(() => {
    gone = true
    stop()
  })
  return { rows, loading, failure, hasEarlier, earlier }
}
