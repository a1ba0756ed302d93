import dayjs from 'dayjs'

const rangeStarts = new Map<string | number, [daysBack: number, endDaysBack: number]>([
  ['today', [0, 0]],
  [4, [0, 0]],
  ['yesterday', [1, 1]],
  [3, [1, 1]],
  ['7days', [6, 0]],
  [2, [6, 0]],
])

/** The kinds of range, by name or by the number of the quick button that stands for it. */
export type TimeRangeType = 'today' | 'yesterday' | '7days' | 2 | 3 | 4

/** The first and the last second of a range of days, as local date-time texts. */
export function getTimeRange(type: TimeRangeType = '7days'): [start: string, end: string] {
  const range = rangeStarts.get(type)
  if (!range) throw new Error('Invalid type. Use "today", "yesterday", or "7days".')
  const [start, end] = range.map((days) => dayjs().subtract(days, 'day').format('YYYY-MM-DD'))
  return [`${start} 00:00:00`, `${end} 23:59:59`]
}

/** The latest moment that a date-range picker allows: the end of today. */
export const getTodayTimestamp = (): number => dayjs().endOf('day').valueOf()

/** The earliest day that a date-range picker allows. It is ten years back, not ten days. */
export function getTenDaysAgoTimestamp(): number {
  const today = new Date()
  return new Date(today.getFullYear() - 10, today.getMonth(), today.getDate()).getTime()
}

/** The last days up to today as "YYYY-MM-DD", oldest first: `days` of them and today. */
export const getTime = (days = 6): string[] =>
  Array.from({ length: days + 1 }, (_, index) =>
    dayjs()
      .subtract(days - index, 'day')
      .format('YYYY-MM-DD'),
  )

/** Nothing uses this yet: the empty series that goes with `getTime()`. */
export const getZero = (length = 7): number[] => Array.from({ length }, () => 0)

/** A date and time without its seconds; a text that holds none comes back as it is. */
export const format = (text: string): string =>
  /\d{4}-\d{1,2}-\d{1,2} \d{1,2}:\d{1,2}/.exec(text)?.[0] ?? text

/** "05-01" and "08:00" of "2026-05-01 08:00:00". A record may lack its time. */
export const dayIn = (time?: string | null) => time?.slice(5, 10) ?? ''
export const clockIn = (time?: string | null) => time?.slice(11, 16) ?? ''

const milliseconds = (time: string) => dayjs(time).valueOf()
const seconds = (time: string) => dayjs(time).unix()
const text = (time: string) => time

/** How a call takes the first and the last moment of a range; without a range, `none` stands for both. */
const ends =
  <F extends string, L extends string, T, N extends string | null>(
    first: F,
    last: L,
    read: (time: string) => T,
    none: N,
  ) =>
  ([start, end]: readonly string[]) =>
    ({ [first]: start ? read(start) : none, [last]: end ? read(end) : none }) as Record<F | L, T | N>

/** A range of days, as `<TimeRange>` gives it, in the words of each family of calls. */
export const daysFor = {
  dustNoise: ends('startTime', 'endTime', milliseconds, ''),
  helmets: ends('startTime', 'endTime', seconds, ''),
  recognitions: ends('startTime', 'lastTime', seconds, ''),
  fogCannons: ends('startTime', 'endTime', seconds, ''),
  curingRooms: ends('staTime', 'endTime', seconds, ''),
  captures: ends('startTime', 'endTime', text, null),
  meters: ends('dateStart', 'dateEnd', text, ''),
}
