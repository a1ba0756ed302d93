import { sameId, type Id } from '../records'
import { dialogs } from '../state'
import { saveDialog } from './cache'

interface Owner {
  id: Id
  name?: string
  dialogId?: number
}

/** A plan's or a task's group bears its name and knows its state. */
export function followOwner(groupType: 'plan' | 'task', owner: Owner) {
  const dialog = dialogs.get(owner.dialogId)
  if (dialog?.type !== 'group' || dialog.groupType !== groupType) return
  const { id, name, groupInfo } = dialog
  if (!groupInfo || !sameId(groupInfo.id, owner.id)) return
  const known = Object.entries(owner).filter(([field]) => field in groupInfo)
  saveDialog({ id, name: owner.name || name, groupInfo: { ...groupInfo, ...Object.fromEntries(known) } })
}
