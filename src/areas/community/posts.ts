import { readJson } from '@/platform/pages'
import type { Since } from '@/utils/api/community'

/** The addresses in a post's `picUrl`; what can't be read stands for none. */
export function picturesIn(picUrl: string | null | undefined): string[] {
  const addresses = readJson<unknown>(picUrl ?? '')
  return Array.isArray(addresses) ? addresses.filter((one) => typeof one === 'string' && one) : []
}

/** A count in few characters: 999, 1.2k, 3.4w, 10w+. */
export function graceNumber(count: number | string | null | undefined): string {
  const number = Number(count ?? NaN)
  if (number > 99_999) return '10w+'
  if (number > 9999) return `${(number / 10_000).toFixed(1)}w`
  if (number > 999) return `${(number / 1000).toFixed(1)}k`
  return String(count ?? '')
}

/** How long ago something was, in its largest part. */
export function ageOf(since: Since | null | undefined): string {
  const { days = 0, hours = 0, minutes = 0 } = since ?? {}
  return days ? `${days}天前` : hours ? `${hours}小时前` : minutes ? `${minutes}分钟前` : '刚刚'
}

/** A time without its seconds; nothing for a text that holds none. */
export const minuteOf = (time: string | null | undefined): string =>
  /\d{4}-\d{1,2}-\d{1,2} \d{1,2}:\d{1,2}/.exec(time ?? '')?.[0] ?? ''

/** The beginning of a text, for lists. */
export const shortened = (text: string | null | undefined): string =>
  text && text.length > 20 ? `${text.slice(0, 20)}...` : (text ?? '')
