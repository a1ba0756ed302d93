import type { Viewer } from '@/utils/api/aiPushes'

/** How often the assistant is asked again. */
export const periods = [
  { value: 'never', text: '从不' },
  { value: 'day', text: '每天' },
  { value: 'weekdays', text: '每个工作日' },
  { value: 'week', text: '每周' },
  { value: 'twoweeks', text: '每两周' },
  { value: 'month', text: '每月' },
  { value: 'year', text: '每年' },
] as const

export const periodOf = (loopUnit?: string) => periods.find(({ value }) => value === loopUnit)?.text ?? ''

/** Who sees what a push brings, in words. */
export function visibilityOf(viewers: readonly Viewer[] | null | undefined, userId: string | number): string {
  const [first, ...others] = viewers ?? []
  if (first && !others.length && String(first.key) === String(userId)) return '自己'
  return (viewers ?? []).map(({ value }) => value || '未命名').join('，')
}
