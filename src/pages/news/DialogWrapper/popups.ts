import { shallowRef, watch } from 'vue'
import type { Chat } from '@/areas/chat/chat'
import { usePopup } from '@/composables/popup'
import { messageError, toldOf } from '@/functions/modals'
import { usePage } from '@/platform/pages'
import { usePlanStore, type DialogMessage } from '@/store/modules/plan'
import { stillHere } from '@/utils/app'
import { loadChain } from './wholeChain'

/** The sheets of word chains and votes. They open when a message or the text box asks for them. */
export function usePopups({ dialogId, showEnd }: Chat) {
  const plan = usePlanStore()
  const page = usePage()
  const isHere = (asked: { dialogId?: number }) => page.visible && Number(asked.dialogId) === dialogId

  const chain = usePopup()
  /** The one to join; none begins a new one. */
  const joins = shallowRef<DialogMessage<'word-chain'>>()
  watch(
    () => plan.dialogDroupWordChain,
    async (asked) => {
      const { type, msgData } = asked
      const message = type === 'participate' && msgData?.type === 'word-chain' ? msgData : undefined
      if (!isHere(asked) || (type === 'participate' && !message)) return
      const here = stillHere()
      try {
        if (message) await loadChain(message)
      } catch (failure) {
        return messageError(toldOf(failure))
      }
      if (!here()) return
      joins.value = message
      chain.value = true
    },
  )
  const vote = usePopup()
  watch(
    () => plan.dialogGroupVote,
    (asked) => {
      if (isHere(asked) && asked.type === 'create') vote.value = true
    },
  )

  function close(sent?: boolean) {
    chain.value = vote.value = false
    if (sent) void showEnd()
  }
  return { chain, joins, vote, close }
}
