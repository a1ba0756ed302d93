import { computed, shallowRef, watch, type Ref } from 'vue'
import type { MessageView } from '@/components/chat/MessageList/index.vue'
import { usePlanStore, type DialogRecord } from '@/store/modules/plan'
import { isDialogGone, refusalOf } from '@/store/modules/plan/calls/failure'
import { listed, missingBeside, type Neighbour } from './listing'
import { outboxOf } from './outboxes'
import type { Place } from './view'

const notLoaded = '消息没有加载出来'
export const whyNotLoaded = (reason: unknown) => refusalOf(reason) ?? notLoaded

/** The messages of a conversation that are here, and those that come. `begin` runs whenever it has opened. */
export function useLoading(
  { dialogId, msgId, msgType: first = '' }: Place,
  dialog: Ref<DialogRecord | undefined>,
  begin: () => void,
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
  /* What is under way also shows while the conversation can't be loaded. */
  const messages = computed(() =>
    isGone.value ? [] : listed(plan.messagesOf(dialogId), underWay.value, { msgId, msgType: msgType.value }),
  )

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

  async function load(query: Partial<Neighbour & { positionId: number }> & { clear_before?: boolean } = {}) {
    loading.value++
    try {
      // The last visit to this conversation may still be loading it.
      const { data } = await plan.getDialogMsgsInTurn({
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

  /** Waits until no page is under way. */
  const loaded = () =>
    new Promise<void>((resolve) => {
      if (!loading.value) return resolve()
      const stop = watch(loading, (count) => count || (stop(), resolve()))
    })

  async function open(clear_before = false) {
    failure.value = undefined
    try {
      await load({ clear_before })
      begin()
      prepared.value = true
    } catch (reason) {
      isGone.value = isDialogGone(reason)
      failure.value = whyNotLoaded(reason)
    }
  }

  /** Shows another kind of messages. */
  function show(kind: string) {
    msgType.value = kind
    older = 0
    return open(true)
  }

  let quietUntil = 0

  /** Loads what is missing beside the messages in sight. */
  async function fillGap({ first, last }: MessageView) {
    if (!prepared.value || loading.value || Date.now() < quietUntil) return
    const ofPart = first <= (msgId ? 1 : 0) && older ? { prevId: older } : undefined
    const missing = isPart() ? ofPart : missingBeside(messages.value, first, last)
    // A poor connection is not asked again with every movement.
    if (missing) await load(missing).catch(() => (quietUntil = Date.now() + 3000))
  }

  return { messages, msgType, isGone, loading, prepared, failure, load, loaded, open, show, fillGap }
}

export type Loading = ReturnType<typeof useLoading>
