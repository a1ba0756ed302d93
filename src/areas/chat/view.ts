import { computed, onScopeDispose, shallowRef, useId, watch } from 'vue'
import type { MessageView } from '@/components/chat/MessageList/index.vue'
import { messageWarning } from '@/functions/modals'
import { usePage } from '@/platform/pages'
import { usePlanStore, type DialogMessage } from '@/store/modules/plan'
import { useJumping } from './jumping'
import { useLoading, type Place } from './loading'
import { showsOutbox } from './outboxes'
import { usePaging, type ShownList } from './paging'
import { useReading } from './reading'
import { theEnd } from './standing'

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

  const pages = useLoading(place, dialog)
  const { messages, here, msgType, isGone, loading, prepared, failure, open } = pages
  const see = usePaging(place, pages, list)
  const reading = useReading(place, pages, dialog, list)
  const { firstUnread, below, marker, markRead, markFew } = reading
  const { active, goTo, goToSearched } = useJumping(place, pages, list, markRead)

  void open()
  void plan.saveInDialog({ uid, dialogId })
  onScopeDispose(() => {
    void plan.forgetInDialog(uid)
    void plan.closeDialog(dialogId, pages.gap())
  })
  watch(prepared, async () => {
    markFew()
    await new Promise((resolve) => setTimeout(resolve, 100))
    await goToSearched()
    if (!plan.readTimeout) reading.showMarker()
  })

  let rest: ReturnType<typeof setTimeout> | undefined

  function seen(view: MessageView) {
    // A chat that opens moves to its end, and on the way everything is in sight for a moment.
    clearTimeout(rest)
    rest = setTimeout(reading.readInSight, 100)
    see(view)
  }

  function toEnd() {
    pages.stand(theEnd)
    list.value?.toEnd()
  }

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
    /** Newer ones follow behind those that are listed. */
    goesOn: computed(() => here.value.nextId < Infinity),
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
