import { computed, shallowRef, watch, type Ref } from 'vue'
import { isSame } from '@/functions/values'
import { usePlanStore, type DialogRecord } from '@/store/modules/plan'
import { isDialogGone, refusalOf } from '@/store/modules/plan/calls/failure'
import type { PageOptions } from '@/store/modules/plan/messages/pages'
import { stretchOf, type PageQuery, type Stretch } from '@/store/modules/plan/messages/stretches'
import { listOf } from '@/store/modules/plan/records'
import { listed } from './listing'
import { outboxOf } from './outboxes'
import { pageHere, start, stretchHere, theEnd, withPage } from './standing'

export interface Place {
  dialogId: number
  /** The message whose answers are shown; 0 shows the whole conversation. */
  msgId: number
  /** The kind of messages that is shown at first; all of them unless told. */
  msgType?: string
}

const notLoaded = '消息没有加载出来'
export const whyNotLoaded = (reason: unknown) => refusalOf(reason) ?? notLoaded

/** The messages of a conversation that are here, and those that come. */
export function useLoading(
  { dialogId, msgId, msgType: first = '' }: Place,
  dialog: Ref<DialogRecord | undefined>,
) {
  const plan = usePlanStore()

  const msgType = shallowRef(first)
  /** One's own, also when the phone didn't know yet whose it is. */
  const underWay = computed(() =>
    outboxOf(dialogId).waiting.map(({ message }) =>
      message.userId === plan.userId ? message : { ...message, userId: plan.userId },
    ),
  )
  /** The person doesn't belong to it any more. */
  const isGone = shallowRef(false)
  const standing = shallowRef(start)
  /** It stays the same object while it says the same, or each movement would list all messages anew. */
  const here = computed<Stretch>((before) => {
    const now = stretchHere(standing.value)
    return isSame(before, now) ? before! : now
  })
  /** The reader has these messages in sight, or only one. */
  const stand = (from: number, to = from) => void (standing.value = { ...standing.value, from, to })
  /* What is under way also shows while the conversation can't be loaded. */
  const messages = computed(() => {
    const view = { msgId, msgType: msgType.value, stretch: here.value }
    return isGone.value ? [] : listed(plan.messagesOf(dialogId), underWay.value, view)
  })

  const loading = shallowRef(0)
  const prepared = shallowRef(false)
  const failure = shallowRef<string>()
  watch(dialog, (now, before) => {
    const wasGone = isGone.value
    isGone.value = !now && (wasGone || (!!before && plan.dialogsLoaded))
    // Somebody has let the person in again.
    if (now && wasGone) void open()
  })

  async function load(page: PageQuery, how?: PageOptions) {
    loading.value++
    try {
      // The last visit to this conversation may still be loading it.
      const view = { dialogId, msgId, msgType: msgType.value }
      const { data } = await plan.getDialogMsgsInTurn({ ...view, ...page, ...how })
      standing.value = withPage(standing.value, stretchOf(page, listOf(data?.list)))
      failure.value = undefined
      prepared.value = true
    } finally {
      loading.value--
    }
  }

  /** Waits until no page is under way. */
  const loaded = () =>
    new Promise<void>((resolve) => {
      if (!loading.value) return resolve()
      const stop = watch(loading, (count) => count || (stop(), resolve()))
    })

  /** Loads what the reader has before them, for the first time or anew. */
  async function open(how?: PageOptions) {
    failure.value = undefined
    try {
      await load(pageHere(standing.value), how)
    } catch (reason) {
      isGone.value = isDialogGone(reason)
      failure.value = whyNotLoaded(reason)
    }
  }

  /** Shows another kind of messages. */
  function show(kind: string) {
    msgType.value = kind
    standing.value = start
    return open({ clear_before: true })
  }

  /** Up to this message, some of the conversation may be missing here. */
  const gap = () =>
    msgId || msgType.value ? Infinity : stretchHere({ ...standing.value, from: theEnd }).prevId

  return {
    messages,
    standing,
    stand,
    here,
    msgType,
    isGone,
    loading,
    prepared,
    failure,
    load,
    loaded,
    open,
    show,
    gap,
  }
}

export type Loading = ReturnType<typeof useLoading>
