import { computed, nextTick, onScopeDispose, shallowRef, useId, watch } from 'vue'
import type { MessageView } from '@/components/chat/MessageList/index.vue'
import { messageError, messageWarning } from '@/functions/modals'
import { onRefresh, usePage } from '@/platform/pages'
import { usePlanStore, type DialogMessage } from '@/store/modules/plan'
import { isDialogGone, refusalOf } from '@/store/modules/plan/calls/failure'
import { listed, missingBeside, type Neighbour } from './listing'
import { outboxOf, showsOutbox } from './outboxes'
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

/** How long a jump waits for a page that is under way, in milliseconds. */
const patience = 15_000

/** Messages of a conversation as the reader sees them: loading, scrolling and jumping. */
export function useView({ dialogId, msgId, msgType: first = '' }: Place) {
  const plan = usePlanStore()
  const page = usePage()
  const uid = useId()

  const list = shallowRef<ShownList>()
  const dialog = computed(() => plan.dialogById(dialogId))
  /* Rows read these two alone: with the whole record, each new message would draw all of them anew. */
  const isGroup = computed(() => dialog.value?.type === 'group')
  const isMute = computed(() => dialog.value?.dialog_mute === 'close' && !plan.userIsAdmin)
  const isToMe = computed(() => dialog.value?.dialogUser?.userId === plan.userId)
  const msgType = shallowRef(first)
  /** One's own, also when the phone didn't know yet whose it is. */
  const underWay = computed(() =>
    outboxOf(dialogId).waiting.map(({ message }) =>
      message.userId === plan.userId ? message : { ...message, userId: plan.userId },
    ),
  )
  /** The person doesn't belong to it any more. */
  const isGone = shallowRef(false)
  /* What is under way also shows while the conversation can't be loaded. */
  const messages = computed(() =>
    isGone.value ? [] : listed(plan.messagesOf(dialogId), underWay.value, { msgId, msgType: msgType.value }),
  )
  showsOutbox(dialogId, () => page.visible)

  const loading = shallowRef(0)
  const prepared = shallowRef(false)
  const failure = shallowRef<string>()
  watch(dialog, (now, before) => {
    const wasGone = isGone.value
    isGone.value = !now && (wasGone || (!!before && plan.dialogsLoaded))
    // Somebody has let the person in again.
    if (now && wasGone) void open()
  })
  const isPart = () => msgId > 0 || msgType.value !== ''
  /** The next older message of a part of the conversation; the whole finds its gaps by itself. */
  let older = 0

  /** The last visit to this conversation may still be loading it. */
  async function othersLoaded() {
    const until = Date.now() + patience
    const key = () => `msg::${dialogId}-${msgId}-${msgType.value}`
    while (plan.isLoad(key()) && Date.now() < until) await new Promise((resolve) => setTimeout(resolve, 50))
  }

  async function load(query: Partial<Neighbour & { positionId: number }> & { clear_before?: boolean } = {}) {
    loading.value++
    try {
      await othersLoaded()
      const { data } = await plan.getDialogMsgs({
        dialogId,
        msgId,
        msgType: msgType.value,
        ...query,
        ...('positionId' in query && { spinner: 2000 }),
      })
      if (isPart()) older = data?.list?.[0]?.prevId ?? 0
    } finally {
      loading.value--
    }
  }

  async function open(clear_before = false) {
    failure.value = undefined
    try {
      await load({ clear_before })
      reading.begin()
      prepared.value = true
    } catch (reason) {
      isGone.value = isDialogGone(reason)
      failure.value = refusalOf(reason) ?? '消息没有加载出来'
    }
  }

  const reading = useReading({ dialogId, msgId }, { dialog, messages, list, prepared })
  const { firstUnread, below, marker, markRead, markFew } = reading

  void open()
  void plan.saveInDialog({ uid, dialogId })
  onScopeDispose(() => {
    void plan.forgetInDialog(uid)
    void plan.closeDialog(dialogId)
  })

  /* Scrolling */

  let quietUntil = 0

  async function fillGap({ first, last }: MessageView) {
    if (!prepared.value || loading.value || Date.now() < quietUntil) return
    const ofPart = first <= (msgId ? 1 : 0) && older ? { prevId: older } : undefined
    const missing = isPart() ? ofPart : missingBeside(messages.value, first, last)
    // A poor connection is not asked again with every movement.
    if (missing) await load(missing).catch(() => (quietUntil = Date.now() + 3000))
  }

  let stale = false
  const refresh = () => {
    stale = false
    return failure.value ? open() : load().catch(() => (stale = true))
  }

  // A vote or a chain whose answer got lost may stand there.
  onRefresh(() => refresh())

  let rest: ReturnType<typeof setTimeout> | undefined

  function seen(view: MessageView) {
    if (stale && list.value?.follows) void refresh()
    // A chat that opens moves to its end, and on the way everything is in sight for a moment.
    clearTimeout(rest)
    rest = setTimeout(reading.readInSight, 100)
    void fillGap(view)
  }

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

  const toEnd = () => list.value?.toEnd()

  /* Jumping */

  /** The message that a jump led to; it shakes. */
  const active = shallowRef(0)

  async function choose(kind: string) {
    if (loading.value) return messageWarning('正在加载，请稍后再试...')
    msgType.value = kind
    older = 0
    await open(true)
    toEnd()
  }

  /** Waits until no page is under way and the whole conversation is listed. */
  async function settle() {
    if (!loading.value && !msgType.value) return
    void plan.showSpinner(600)
    const until = Date.now() + patience
    while (loading.value && Date.now() < until) await new Promise((resolve) => setTimeout(resolve, 50))
    if (msgType.value) {
      msgType.value = ''
      await open(true)
    }
    void plan.hiddenSpinner()
  }

  const isListed = (id: number) => {
    const at = messages.value.findIndex((message) => message.id === id)
    return at > 0 || (at === 0 && !missingBeside(messages.value, 0, 0))
  }

  /** Brings a message into sight; `from` is the one that named it. Answers whether it is there. */
  async function goTo(id: number, from = 0): Promise<boolean> {
    if (!id) return false
    await settle()
    if (!isListed(id)) {
      const key = `msg-${from}`
      void plan.setLoad({ key, delay: 600 })
      const failed = await load({ positionId: id }).then(
        () => undefined,
        (reason) => refusalOf(reason) ?? '消息没有加载出来',
      )
      void plan.cancelLoad(key)
      if (failed) {
        messageError(`查看失败：${failed}`)
        return false
      }
    }
    await nextTick()
    if (!list.value?.toRow(id)) {
      if (page.visible) messageError('没有找到这条消息')
      return false
    }
    active.value = 0
    await nextTick()
    active.value = id
    markRead()
    return true
  }

  /** A search, or the list of conversations, led here to a message. */
  async function goToSearched() {
    const id = plan.dialogSearchMsgId
    if (msgId || !id || !prepared.value || plan.dialogId !== dialogId) return
    await plan.openDialog(dialogId)
    await goTo(id)
  }

  watch(prepared, async () => {
    markFew()
    await new Promise((resolve) => setTimeout(resolve, 100))
    await goToSearched()
    if (!plan.readTimeout) reading.showMarker()
  })
  watch(() => plan.dialogSearchMsgId, goToSearched)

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
