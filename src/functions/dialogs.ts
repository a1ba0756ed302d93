/** What a conversation counts. The server leaves out what is zero. */
export interface DialogCounts {
  unread?: number
  mention?: number
  markUnread?: number
  silence?: boolean | number
}

/** The badge of a conversation; a muted one counts only mentions and what the person marked. */
export const getDialogNum = (dialog?: DialogCounts): number =>
  (!dialog?.silence && dialog?.unread) || dialog?.mention || dialog?.markUnread || 0

/** Its unread messages; none while it is muted, unless `ignoreSilence`. */
export const getDialogUnread = (dialog?: DialogCounts, ignoreSilence = false): number =>
  ((ignoreSilence || !dialog?.silence) && dialog?.unread) || dialog?.markUnread || 0

/** As a badge has room for it. */
export const capped = (count: number) => (count > 999 ? '999+' : String(count))

export const getDialogMention = (dialog?: DialogCounts): number => dialog?.mention || 0

/** The plan or the task that a group belongs to. */
export interface GroupInfo {
  id?: number
  completeTime?: string | null
  deleteTime?: string | null
  archivedTime?: string | null
}

export interface DialogTag {
  color: 'success' | 'red' | 'default'
  text: string
}

interface Tagged {
  type?: string
  groupType?: string
  groupInfo?: GroupInfo | null
}

/** What has become of the plan or the task behind a group. */
export function dialogTags({ type, groupType, groupInfo }: Tagged): DialogTag[] {
  if (type !== 'group' || !groupInfo || (groupType !== 'plan' && groupType !== 'task')) return []
  const tags: DialogTag[] = []
  if (groupType === 'task' && groupInfo.completeTime) tags.push({ color: 'success', text: '已完成' })
  if (groupInfo.deleteTime) tags.push({ color: 'red', text: '已删除' })
  else if (groupInfo.archivedTime) tags.push({ color: 'default', text: '已归档' })
  return tags
}

export const dialogCompleted = (dialog: Tagged): DialogTag | undefined =>
  dialogTags(dialog).find(({ color }) => color === 'success')
