import { watch } from 'vue'
import type { Chat } from '@/areas/chat/chat'
import { openOverlay } from '@/platform/overlay'
import { usePage } from '@/platform/pages'
import { usePlanStore } from '@/store/modules/plan'
import VoteSheet from './VoteSheet.vue'
import WordChainSheet from './WordChainSheet.vue'

/** Opens the sheets of word chains and votes when a message or the text box asks for them. */
export function usePopups({ dialogId, showEnd }: Chat) {
  const plan = usePlanStore()
  const page = usePage()
  const isHere = (asked: { dialogId?: number }) => page.visible && Number(asked.dialogId) === dialogId

  watch(
    () => plan.dialogDroupWordChain,
    async (asked) => {
      const { type, msgData } = asked
      if (!isHere(asked) || (type === 'participate' && !msgData)) return
      const message = type === 'participate' ? msgData : undefined
      if (await openOverlay(WordChainSheet, { dialogId, message }).result) await showEnd()
    },
  )
  watch(
    () => plan.dialogGroupVote,
    async (asked) => {
      if (!isHere(asked) || asked.type !== 'create') return
      if (await openOverlay(VoteSheet, { dialogId }).result) await showEnd()
    },
  )
}
