/*
 * The plan server's times: "Y-m-d H:i:s" texts of the phone's own time zone in its records, Unix seconds in its
 * stamps. Two such texts compare as they are.
 */

const pad = (value: number) => String(value).padStart(2, '0')

/** An unreadable text gives an invalid date. */
export function dateOf(value: string | number | Date): Date {
  // Only with slashes do all phones read it as local time.
  return new Date(typeof value === 'string' && value.includes('-') ? value.replaceAll('-', '/') : value)
}

/** Unix seconds of a time text; of now without one. */
export const secondsOf = (text = ''): number =>
  Math.round((text.includes('-') ? dateOf(text).getTime() : Date.now()) / 1000)

/** Y m d H i s of the pattern become the parts of a date or of Unix seconds; a time text stays as it is. */
export function formatDate(pattern = 'Y-m-d H:i:s', value: Date | number | string = new Date()): string {
  const seconds = typeof value !== 'object' && /^-?\d{1,10}$/.test(String(value))
  const date = seconds ? new Date(Number(value) * 1000) : value
  if (!(date instanceof Date)) return String(value)
  const parts: Record<string, string> = {
    Y: String(date.getFullYear()),
    m: pad(date.getMonth() + 1),
    d: pad(date.getDate()),
    H: pad(date.getHours()),
    i: pad(date.getMinutes()),
    s: pad(date.getSeconds()),
  }
  return (pattern || 'Y-m-d H:i:s').replace(/[YmdHis]/g, (letter) => parts[letter] ?? letter)
}

/** How lists show a time: as short as the day allows. */
export function formatTime(time: string | Date): string {
  const date = dateOf(time)
  if (Number.isNaN(date.getTime())) return ''
  const now = new Date()
  const yesterday = new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1)
  const day = formatDate('Ymd', date)
  if (day === formatDate('Ymd', now)) return formatDate('H:i', date)
  if (day === formatDate('Ymd', yesterday)) return formatDate('昨天 H:i', date)
  return formatDate(date.getFullYear() === now.getFullYear() ? 'm-d' : 'Y-m-d', date)
}

/** A duration in at most two units from a day on, as a clock below it. */
export function formatSeconds(duration: number): string {
  const days = Math.floor(duration / 86400)
  const hours = Math.floor((duration % 86400) / 3600)
  const minutes = Math.floor((duration % 3600) / 60)
  const seconds = Math.floor(duration % 60)
  if (days > 0) {
    if (hours) return `${days}天,${pad(hours)}小时`
    if (minutes) return `${days}天,${pad(minutes)}分钟`
    return seconds ? `${days}天,${pad(seconds)}秒` : `${days}天`
  }
  if (hours) return [hours, minutes, seconds].map(pad).join(':')
  if (minutes) return [minutes, seconds].map(pad).join(':')
  return seconds ? `${pad(seconds)}s` : ''
}

/** The time left until a date, or how long it is over. A date more than a week ahead is shown itself. */
export function countDownFormat(text: string, now: number): string {
  const left = Math.round(dateOf(text).getTime() / 1000) - now
  if (left === 0) return '0s'
  if (left < 0) return `-${formatSeconds(-left)}`
  return left < 604800 ? formatSeconds(left) : formatTime(text)
}

/** A copy in which every date, however deep, is a time text. */
export function date2string<T>(data: T, pattern?: string): T {
  const textOf = (value: unknown): unknown => {
    if (value instanceof Date) return formatDate(pattern, value)
    if (Array.isArray(value)) return value.map(textOf)
    if (typeof value !== 'object' || value === null) return value
    return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, textOf(entry)]))
  }
  return textOf(data) as T
}
