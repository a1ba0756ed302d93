import dayjs from 'dayjs'

/** What stands at a day. */
export interface DayMark {
  /** "2026-05-01". */
  date: string
  /** A word below the number; a dot stands for none. */
  info?: string
  tone?: 'good' | 'bad'
}

/** The days of a month ("2026-05") by weeks from Sunday on, with nothing in the places before the first. */
export function daysOf(month: string): (string | undefined)[] {
  const first = dayjs(`${month}-01`)
  const before: undefined[] = Array.from({ length: first.day() })
  const days = Array.from({ length: first.daysInMonth() }, (_, index) =>
    first.add(index, 'day').format('YYYY-MM-DD'),
  )
  return [...before, ...days]
}

/** The marks by their day. The first of a day counts. */
export const marksByDay = (marks: readonly DayMark[]) =>
  new Map([...marks].reverse().map((mark) => [mark.date.slice(0, 10), mark]))
