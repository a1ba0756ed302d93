/*
 * Picks a Chinese phrase for a past moment: elapsed time within six hours, then the calendar day,
 * then the date.
 */
import { dateOf, formatDate } from '@/functions/times'

/** When somebody was last here, in words. */
export function lastSeen(lineTime: string | null | undefined, now = new Date()): string {
  const last = lineTime ? dateOf(lineTime) : now
  const gap = Math.round((now.getTime() - last.getTime()) / 1000)
  const day = formatDate('Ymd', last)
  const time = formatDate('H:i', last)
  // A missing time counts as now and a future one gives a negative gap, so both end here.
  if (gap < 60) return '最后在线于刚刚'
  if (gap < 3600) return `最后在线于 ${Math.floor(gap / 60)} 分钟前`
  if (gap < 21_600) return `最后在线于 ${Math.floor(gap / 3600)} 小时前`
  if (day === formatDate('Ymd', now)) return `最后在线于今天 ${time}`
  if (day === formatDate('Ymd', new Date(now.getTime() - 86_400_000))) return `最后在线于昨天 ${time}`
  return gap < 31_536_000 ? `最后在线于 ${formatDate('Y-m-d', last)}` : '最后在线于很久以前'
}
