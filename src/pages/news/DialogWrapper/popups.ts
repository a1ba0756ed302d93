import { watch } from 'vue'
import { openOverlay } from '@/platform/overlay'
import { usePage } from '@/platform/pages'
import { usePlanStore } from '@/store/modules/plan'
import VoteSheet from './VoteSheet.vue'
import WordChainSheet from './WordChainSheet.vue'

/** Opens the sheets of word chains and votes when a message or the text box asks for them. */
export function usePopups(dialogId: number) {
  const plan = usePlanStore()
  const page = usePage()
  const isHere = (asked: { dialogId?: number }) => page.visible && Number(asked.dialogId) === dialogId

  watch(
    () => plan.dialogDroupWordChain,
    (asked) => {
      const { type, msgData } = asked
      if (!isHere(asked) || (type === 'participate' && !msgData)) return
      openOverlay(WordChainSheet, { dialogId, message: type === 'participate' ? msgData : undefined })
    },
  )
  watch(
    () => plan.dialogGroupVote,
    (asked) => void (isHere(asked) && asked.type === 'create' && openOverlay(VoteSheet, { dialogId })),
  )
}
