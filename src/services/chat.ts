import { openChat } from '@/functions/chat'
import { modalError, toldOf } from '@/functions/modals'
import { push } from '@/platform/pages'
import { usePlanStore } from '@/store/modules/plan'
import { stillHere } from '@/utils/app'

/**
 * Opens the chat with somebody of the plan server, above the page or with `redirect` in its place. Says by itself what
 * goes wrong, and opens nothing for those who have gone on meanwhile. Tells whether the chat is open.
 */
export async function openChatWith(userId: number | string, open = push): Promise<boolean> {
  const here = stillHere()
  try {
    const { id } = await usePlanStore().openDialogUserid(userId)
    if (!here()) return false
    openChat(id, open)
    return true
  } catch (failure) {
    if (here()) void modalError(toldOf(failure))
    return false
  }
}
