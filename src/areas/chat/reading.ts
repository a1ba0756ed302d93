import { computed, shallowRef, watch, type Ref } from 'vue'
import { usePage } from '@/platform/pages'
import { usePlanStore, type DialogRecord } from '@/store/modules/plan'
import { listed, markerOf, newBehind } from './listing'
import type { Loading, Place } from './loading'
import type { ShownList } from './paging'

/** An unread message is read once it stands about there on the screen. */
const read = { from: 100, to: 680 }
/** So few unread messages are read as soon as they show. */
const few = 6

/** What of a conversation counts as read, and what has come since. */
export function useReading(
  { dialogId, msgId }: Place,
  { messages, msgType, prepared }: Loading,
  dialog: Ref<DialogRecord | undefined>,
  list: Ref<ShownList | undefined>,
) {
  const plan = usePlanStore()
  const page = usePage()

  /** Where the unread messages began when the chat was opened; a line stands there. */
  const firstUnread = shallowRef(0)
  const lastId = () => plan.messagesOf(dialogId).at(-1)?.id ?? 0
  /** The last message when the reader was last at the end. What comes behind it is news. */
  const known = shallowRef(0)
  const news = computed(() => {
    const all = listed(plan.messagesOf(dialogId), [], { msgId, msgType: msgType.value })
    return newBehind(all, known.value, plan.userId)
  })
  /** How many came below while the reader was further up. */
  const below = computed(() => (list.value && !list.value.follows ? news.value : 0))
  const markerShown = shallowRef(false)
  const marker = computed(() => {
    const shown = markerShown.value && !msgId && messages.value.length && dialog.value
    const found = shown ? markerOf(shown, news.value) : undefined
    return found && found.msgId <= known.value ? found : undefined
  })
  const isAtEnd = () => page.visible && Boolean(list.value?.follows)

  /** All that is listed behind a message counts as read, drawn or not. */
  function markRead(last = 0) {
    if (msgId || !dialog.value?.unread) return
    for (const message of messages.value)
      if (message.id > last && !message.readTime && message.userId !== plan.userId && message.createTime)
        void plan.dialogMsgRead(message)
  }
  const markFew = () => (dialog.value?.unread ?? 0) <= few && markRead()

  watch(
    () => dialog.value?.unreadOne,
    (first) => {
      if (first && !firstUnread.value && !(prepared.value && isAtEnd())) firstUnread.value = first
    },
    { immediate: true },
  )
  // The chat has opened: what it holds by now is no news.
  watch(prepared, () => (known.value = lastId()))
  // Somebody marked it, to come back to it.
  watch([prepared, () => dialog.value?.unread], () => {
    if (!prepared.value || dialog.value?.unread || !dialog.value?.markUnread) return
    plan
      .dialogMsgMark({ type: 'read', dialogId })
      .catch((reason) => console.warn('The mark stays for now:', reason))
  })
  function readEnd(last?: number) {
    if (!isAtEnd()) return
    markRead(last)
    known.value = lastId()
  }
  /** Of many that come at once, as after a dead spot, the reader sees the last ones: the marker leads to the first. */
  const readNews = () => readEnd(news.value > few ? lastId() : known.value)
  watch(lastId, (last) => {
    if (!prepared.value) return
    // Behind another page nobody reads them: the marker leads there.
    if (list.value?.follows && !page.visible) known.value = last
    // The message stands sooner when its reading is noted afterwards.
    else setTimeout(readNews, 20)
  })
  watch(below, (_now, before) => before && readEnd())
  watch(
    () => plan.readLoadNum,
    () => (markerShown.value = true),
  )

  function readInSight() {
    const first = dialog.value?.unreadOne
    const top = first ? list.value?.boxOf(first)?.top : undefined
    if (top !== undefined && top > read.from && top < read.to) markRead()
  }

  return {
    firstUnread,
    below,
    marker,
    markRead,
    markFew,
    readInSight,
    showMarker: () => void (markerShown.value = true),
  }
}
