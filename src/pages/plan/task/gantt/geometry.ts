/* Where things stand on a time line. Times are in milliseconds, lengths in pixels. */

const day = 86_400_000

export interface Span {
  start: number
  end: number
}

/** What of the time line is seen. */
export interface Sight {
  /** The beginning of today. */
  today: number
  /** How far the left edge lies behind it. */
  offset: number
  /** Of the whole chart, and of a day. */
  width: number
  dayWidth: number
}

const leftEdge = ({ today, offset, dayWidth }: Sight) => today + (offset / dayWidth) * day

/** The months above the days, the first as far as it is seen. */
export function monthsIn(sight: Sight): { text: string; width: number }[] {
  const { width, dayWidth } = sight
  const edge = leftEdge(sight)
  const first = new Date(edge)
  return Array.from({ length: Math.floor(width / dayWidth / 30) + 2 }, (_, at) => {
    const month = new Date(first.getFullYear(), first.getMonth() + at, 1)
    const last = new Date(first.getFullYear(), first.getMonth() + at + 1, 0, 23, 59, 59)
    const days = at ? last.getDate() : (last.getTime() - edge) / day
    const number = String(month.getMonth() + 1).padStart(2, '0')
    return { text: `${month.getFullYear()}-${number}`, width: days * dayWidth }
  })
}

/** The days, the first as far as it is seen: with its beginning at the left edge, the next one is all there. */
export function daysIn({ today, offset, width, dayWidth }: Sight) {
  const next = Math.ceil(offset / dayWidth)
  const begin = new Date(today)
  return Array.from({ length: Math.floor(width / dayWidth) + 4 }, (_, at) => {
    const date = new Date(begin.getFullYear(), begin.getMonth(), begin.getDate() + next - 1 + at)
    return {
      date: date.getDate(),
      weekday: '日一二三四五六'[date.getDay()]!,
      isWeekend: date.getDay() % 6 === 0,
      width: at ? dayWidth : next * dayWidth - offset,
    }
  })
}

/** A bar, and how much of its ends is out of sight: what is written on it stays between. */
export function barOf({ start, end }: Span, { today, offset, width: room, dayWidth }: Sight) {
  const left = (dayWidth * (start - today)) / day - offset
  const width = (dayWidth * (end - start)) / day
  const hidden = left < 0 && -left < width ? -left : 0
  const beyond = left < room && left + width > room ? left + width - room : 0
  // Browsers lose track of what lies thousands of screens away.
  return { left: Math.min(1.2 * room, Math.max(-1.2 * width, left)), width, hidden, beyond }
}

/** How far a finger has taken a bar, or its end. */
export interface Drag {
  end: boolean
  distance: number
}

/** The time of a bar after a drag; none when its end would come before its start. */
export function dragged({ start, end }: Span, drag: Drag, dayWidth: number): Span | undefined {
  const time = (drag.distance / dayWidth) * day
  if (!drag.end) return { start: start + time, end: end + time }
  return end + time > start ? { start, end: end + time } : undefined
}

/** The offset at which a time stands a day from the left edge. */
export const offsetOf = (time: number, { today, dayWidth }: Sight) =>
  (dayWidth * (time - today)) / day - dayWidth
