import type { DialogFilter } from '@/store/modules/plan/dialogs/rows'

export const dialogMenus: readonly { type: DialogFilter; name: string }[] = [
  { type: '', name: '全部' },
  { type: 'plan', name: '计划' },
  { type: 'task', name: '任务' },
  { type: 'user', name: '单聊' },
  { type: 'group', name: '群聊' },
  { type: 'bot', name: '机器人' },
  { type: 'mark', name: '标注' },
]

/** The four filters that are one tap away: what was chosen last, filled up with the usual ones. */
export function tabsWith(chosen: DialogFilter, tabs: readonly DialogFilter[]): readonly DialogFilter[] {
  if (tabs.includes(chosen)) return tabs
  return [...new Set<DialogFilter>(['', chosen, ...tabs, 'plan', 'task', 'user'])].slice(0, 4)
}

const isFilter = (type: unknown): type is DialogFilter => dialogMenus.some((menu) => menu.type === type)

/** The tabs of an earlier run, as far as they are still known. */
export const readTabs = (stored: unknown): DialogFilter[] =>
  Array.isArray(stored) ? stored.filter(isFilter) : []
