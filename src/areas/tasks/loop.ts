/** How often a task comes back, or the assistant is asked again. */
export const loops = [
  { text: '从不', value: 'never' },
  { text: '每天', value: 'day' },
  { text: '每个工作日', value: 'weekdays' },
  { text: '每周', value: 'week' },
  { text: '每两周', value: 'twoweeks' },
  { text: '每月', value: 'month' },
  { text: '每年', value: 'year' },
] as const

/** A period in words, or a number of days; nothing when none is known. */
export function loopText(loop: string | number | null | undefined): string {
  const value = String(loop ?? '').trim()
  if (value && !Number.isNaN(Number(value))) return `每${value}天`
  return loops.find((one) => one.value === value)?.text ?? ''
}
