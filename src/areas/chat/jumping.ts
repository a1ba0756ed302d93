import { nextTick, shallowRef, watch, type Ref } from 'vue'
import { messageError } from '@/functions/modals'
import { usePage } from '@/platform/pages'
import { usePlanStore } from '@/store/modules/plan'
import { missingBeside } from './listing'
import { whyNotLoaded, type Loading } from './loading'
import type { Place, ShownList } from './view'

/** Leads to a message, wherever in the conversation it stands. `arrived` runs when one is in sight. */
export function useJumping(
  { dialogId, msgId }: Place,
  { messages, msgType, loading, prepared, load, loaded, show }: Loading,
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
      const failed = await load({ positionId: id }).then(() => undefined, whyNotLoaded)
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
