/*
 * Opens the menu of a conversation and carries out the one change chosen there. The overlay's
 * result goes to `apply`, which picks the server call and saves the conversation that comes back.
 * Marking as read or unread takes another way, through an action of the store. A spinner covers
 * the work, and a failure ends in a modal.
 */
import { modalError, toldOf } from '@/functions/modals'
import { openOverlay } from '@/platform/overlay'
import { usePlanStore, type DialogRecord } from '@/store/modules/plan'
import * as calls from '@/store/modules/plan/api/dialogs'
import DialogMenu from './DialogMenu.vue'

/** What a person can change about a conversation in their list. */
export type Change =
  | { to: 'top' | 'hide' }
  | { to: 'msg/silence'; type: 'set' | 'cancel' }
  | { to: 'msg/color'; color: string }
  | { to: 'msg/mark'; type: 'read' | 'unread' }

/** What becomes of the conversation. */
function changed(dialogId: number, change: Exclude<Change, { to: 'msg/mark' }>) {
  switch (change.to) {
    case 'top':
      return calls.togglePinned(dialogId)
    case 'hide':
      return calls.hideDialog(dialogId)
    case 'msg/silence':
      return calls.silenceDialog(dialogId, change.type)
    case 'msg/color':
      return calls.colorDialog(dialogId, change.color)
  }
}

async function apply(dialogId: number, change: Change) {
  const plan = usePlanStore()
  // Returns early, which is why `changed` leaves this kind out of its type.
  if (change.to === 'msg/mark') return void (await plan.dialogMsgMark({ type: change.type, dialogId }))
  const { data } = await changed(dialogId, change)
  // If the hidden conversation is the open one, the store is switched to 0 before the answer is
  // saved.
  if (change.to === 'hide' && plan.dialogId === dialogId) await plan.openDialog(0)
  await plan.saveDialog(data)
}

/** Offers what can be done with a conversation, and does it. */
export async function openMenu(dialog: DialogRecord) {
  const change = await openOverlay<Change>(DialogMenu, { dialog }).result
  // The overlay was closed without a choice.
  if (!change) return
  const plan = usePlanStore()
  void plan.showSpinner(600)
  // The spinner goes first and the failure is told after that, so it doesn't lie over the modal.
  await apply(dialog.id, change)
    .finally(plan.hiddenSpinner)
    .catch((failure) => modalError(toldOf(failure)))
}
