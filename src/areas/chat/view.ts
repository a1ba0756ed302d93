import { computed, onScopeDispose, shallowRef, useId, watch } from 'vue'
import type { MessageView } from '@/components/chat/MessageList/index.vue'
import { messageWarning } from '@/functions/modals'
import { onRefresh, usePage } from '@/platform/pages'
import { usePlanStore, type DialogMessage } from '@/store/modules/plan'
import { useJumping } from './jumping'
import { useLoading } from './loading'
import { showsOutbox } from './outboxes'
import { useReading } from './reading'

/** What the view asks of the list that shows it. */
export interface ShownList {
  follows: boolean
  toEnd(): void
  toRow(key: number): boolean
  boxOf(key: number): DOMRect | undefined
}

export interface Place {
  dialogId: number
  /** The message whose answers are shown; 0 shows the whole conversation. */
  msgId: number
  /** The kind of messages that is shown at first; all of them unless told. */
  msgType?: string
}

/** Messages of a conversation as the reader sees them: what is here, what was read, and the ways through it. */
export function useView(place: Place) {
  const { dialogId, msgId } = place
  const plan = usePlanStore()
  const page = usePage()
  const uid = useId()

  const list = shallowRef<ShownList>()
  const dialog = computed(() => plan.dialogById(dialogId))
  /* Rows read these two alone: with the whole record, each new message would draw all of them anew. */
  const isGroup = computed(() => dialog.value?.type === 'group')
  const isMute = computed(() => dialog.value?.dialog_mute === 'close' && !plan.userIsAdmin)
  const isToMe = computed(() => dialog.value?.dialogUser?.userId === plan.userId)
  showsOutbox(dialogId, () => page.visible)

  const pages = useLoading(place, dialog, () => reading.begin())
  const { messages, msgType, isGone, loading, prepared, failure, open } = pages
  const reading = useReading(place, { dialog, messages, list, prepared })
  const { firstUnread, below, marker, markRead, markFew } = reading
  const { active, goTo, goToSearched } = useJumping(place, pages, list, markRead)

  void open()
  void plan.saveInDialog({ uid, dialogId })
  onScopeDispose(() => {
    void plan.forgetInDialog(uid)
    void plan.closeDialog(dialogId)
  })
  watch(prepared, async () => {
    markFew()
    await new Promise((resolve) => setTimeout(resolve, 100))
    await goToSearched()
    if (!plan.readTimeout) reading.showMarker()
  })

  let stale = false
  const refresh = () => {
    stale = false
    return failure.value ? open() : pages.load().catch(() => (stale = true))
  }

  // A vote or a chain whose answer got lost may stand there.
  onRefresh(() => refresh())

  // What was missed without a connection comes at once, or when its reader gets there.
  watch(
    () => plan.wsOpenNum,
    (count) => {
      // A start without a network has loaded nothing before its first connection.
      if (count < 2 && !failure.value) return
      if (failure.value || !messages.value.length || list.value?.follows) void refresh()
      else stale = true
    },
  )

  let rest: ReturnType<typeof setTimeout> | undefined

  function seen(view: MessageView) {
    if (stale && list.value?.follows) void refresh()
    // A chat that opens moves to its end, and on the way everything is in sight for a moment.
    clearTimeout(rest)
    rest = setTimeout(reading.readInSight, 100)
    void pages.fillGap(view)
  }

  const toEnd = () => list.value?.toEnd()

  async function choose(kind: string) {
    if (loading.value) return messageWarning('正在加载，请稍后再试...')
    await pages.show(kind)
    toEnd()
  }

  return {
    dialogId,
    msgId,
    dialog,
    isGroup,
    isMute,
    isToMe,
    list,
    messages,
    msgType,
    loading,
    prepared,
    failure,
    isGone,
    reload: () => open(),
    firstUnread,
    below,
    marker,
    markRead,
    markFew,
    seen,
    toEnd,
    active,
    choose,
    goTo,
  }
}

export const keyOf = ({ id }: DialogMessage) => id
