import { openChat } from '@/functions/chat'
import { modalError, toldOf } from '@/functions/modals'
import { usePlanStore } from '@/store/modules/plan'
import { stillHere } from '@/utils/app'
import { isPerson, type DialogRow } from './rows'

/** Somebody found by name may need a conversation first. */
async function dialogOf(row: DialogRow): Promise<DialogRow> {
  if (!isPerson(row)) return row
  const plan = usePlanStore()
  void plan.showSpinner(600)
  return plan.openDialogUserid(row.dialogUser?.userId ?? 0).finally(plan.hiddenSpinner)
}

/** Opens a row's chat, at its message if it stands for one. */
export async function openRow(row: DialogRow) {
  const plan = usePlanStore()
  const here = stillHere()
  try {
    const { id: dialogId } = await dialogOf(row)
    if (!here()) return
    await plan.openDialog({ dialogId, dialogMsgId: row.searchMsgId, searchMsgId: row.searchMsgId })
    openChat(dialogId)
  } catch (failure) {
    void modalError(toldOf(failure))
  }
}
