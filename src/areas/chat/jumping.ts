import { nextTick, shallowRef, watch, type Ref } from 'vue'
import { messageError } from '@/functions/modals'
import { usePage } from '@/platform/pages'
import { usePlanStore } from '@/store/modules/plan'
import { whyNotLoaded, type Loading, type Place } from './loading'
import type { ShownList } from './paging'
import { isKnown } from './standing'

/** Leads to a message, wherever in the conversation it stands. `arrived` runs when one is in sight. */
export function useJumping(
  { dialogId, msgId }: Place,
  { standing, stand, msgType, loading, prepared, load, loaded, show }: Loading,
  list: Ref<ShownList | undefined>,
  arrived: () => void,
) {
  const plan = usePlanStore()
  const page = usePage()

  /** The message that a jump led to; it shakes. */
  const active = shallowRef(0)

  /** Waits until no page is under way and the whole conversation is listed. */
  async function settle() {
    if (!loading.value && !msgType.value) return
    void plan.showSpinner(600)
    await loaded()
    if (msgType.value) await show('')
    void plan.hiddenSpinner()
  }

  const isHere = (id: number) => isKnown(standing.value, id) && !!plan.messageById(id)

  /** Shows the messages around one, if it is there. */
  async function standAt(id: number, from: number) {
    if (!isHere(id)) {
      const key = `msg-${from}`
      void plan.setLoad({ key, delay: 600 })
      await load({ positionId: id }, { spinner: 2000 }).finally(() => plan.cancelLoad(key))
    }
    if (isHere(id)) stand(id)
  }

  /** Brings a message into sight; `from` is the one that named it. Answers whether it is there. */
  async function goTo(id: number, from = 0): Promise<boolean> {
    if (!id) return false
    await settle()
    try {
      // What is answered stands above its answers, wherever their reader is.
      if (id !== msgId) await standAt(id, from)
    } catch (reason) {
      messageError(`查看失败：${whyNotLoaded(reason)}`)
      return false
    }
    await nextTick()
    if (!list.value?.toRow(id)) {
      if (page.visible) messageError('没有找到这条消息')
      return false
    }
    active.value = 0
    await nextTick()
    active.value = id
    arrived()
    return true
  }

  /** A search, or the list of conversations, led here to a message. */
  async function goToSearched() {
    const id = plan.dialogSearchMsgId
    if (msgId || !id || !prepared.value || plan.dialogId !== dialogId) return
    await plan.openDialog(dialogId)
    await goTo(id)
  }
  watch(() => plan.dialogSearchMsgId, goToSearched)

  return { active, goTo, goToSearched }
}
