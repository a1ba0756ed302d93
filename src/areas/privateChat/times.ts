import { formatDate } from '@/functions/times'

/** When a message was sent: as short as its day allows. Yesterday has its name only within the month. */
export function timeLabel(time: number, now = new Date()): string {
  const date = new Date(time)
  const day = (of: Date) => formatDate('Ymd', of)
  if (day(date) === day(now)) return formatDate('H:i', date)
  const isYesterday = formatDate('Ym', date) === formatDate('Ym', now) && now.getDate() - date.getDate() === 1
  return isYesterday ? `昨天 ${formatDate('H:i', date)}` : formatDate('Y年m月d日 H:i', date)
}
