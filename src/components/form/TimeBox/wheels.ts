import dayjs from 'dayjs'

/*
 * The wheels on which a moment is chosen. It is a list of six numbers, from the year to the second; those that its
 * format doesn't show are 0.
 */
export type Moment = readonly number[]

const tokens = ['YYYY', 'MM', 'DD', 'HH', 'mm', 'ss']
const first = [970, 1, 1, 0, 0, 0]
const last = [2500, 12, 31, 23, 59, 59]

/** Which of the six a format such as "YYYY-MM-DD HH:mm" shows. */
export const shownIn = (format: string) =>
  tokens.flatMap((token, place) => (format.includes(token) ? [place] : []))

/** Reads a moment as its format writes it; what is missing comes from another one. */
export function readMoment(text: string | null | undefined, format: string, otherwise: Moment): Moment {
  const numbers = text?.match(/\d+/g)?.map(Number) ?? []
  const shown = shownIn(format)
  return tokens.map((_token, place) =>
    shown.includes(place) ? (numbers[shown.indexOf(place)] ?? otherwise[place] ?? 0) : 0,
  )
}

export const writeMoment = (moment: Moment, format: string) =>
  tokens.reduce(
    (text, token, place) => text.replace(token, String(moment[place]).padStart(place ? 2 : 1, '0')),
    format,
  )

export const momentOf = (date: Date): Moment => [
  date.getFullYear(),
  date.getMonth() + 1,
  date.getDate(),
  date.getHours(),
  date.getMinutes(),
  date.getSeconds(),
]

const units = ['year', 'month', 'day', 'hour', 'minute', 'second'] as const

/** Where a moment stands after it went as far as another did, which went from `start` to `next`. */
export function taken(text: string, start: string, next: string, format: string): string {
  const unit = units[shownIn(format).at(-1) ?? 0]
  const at = (moment: string) => {
    const [year = 0, month, day, ...time] = readMoment(moment, format, first)
    return dayjs(new Date(year, (month || 1) - 1, day || 1, ...time))
  }
  const date = at(text)
    .add(at(next).diff(at(start), unit), unit)
    .toDate()
  return writeMoment(momentOf(date), format)
}

/** Between what and what a moment can be. */
export interface Limits {
  from: Moment
  to: Moment
}

export const limitsOf = (format: string, min?: string | null, max?: string | null): Limits => ({
  from: readMoment(min, format, first),
  to: readMoment(max, format, last),
})

function daysIn(year = 0, month = 0) {
  const leap = year % 4 === 0 && (year % 100 !== 0 || year % 400 === 0)
  return month === 2 ? (leap ? 29 : 28) : [4, 6, 9, 11].includes(month) ? 30 : 31
}

/** The first and the last number of a wheel, as what is chosen on those before it leaves them. */
export function endsOf(place: number, chosen: Moment, { from, to }: Limits): [number, number] {
  const along = (limit: Moment) => chosen.slice(0, place).every((number, at) => number === limit[at])
  const end = place === 2 && chosen[1] ? daysIn(chosen[0], chosen[1]) : (last[place] ?? 0)
  const least = (along(from) ? from[place] : first[place]) ?? 0
  return [least, Math.max(least, (along(to) ? to[place] : end) ?? 0)]
}

/** Puts each wheel on a number that it has. `beyond` chooses it where the old one is gone. */
function fitted(
  chosen: Moment,
  shown: readonly number[],
  limits: Limits,
  beyond: (place: number, number: number, least: number, most: number) => number,
): Moment {
  const next = [...chosen]
  for (const place of shown) {
    const [least, most] = endsOf(place, next, limits)
    const number = next[place] ?? 0
    if (number < least || number > most) next[place] = beyond(place, number, least, most)
  }
  return next
}

/** Where the wheels open: as near as they come. */
export const opened = (moment: Moment, shown: readonly number[], limits: Limits) =>
  fitted(moment, shown, limits, (_place, number, least, most) => Math.min(most, Math.max(least, number)))

/** Where they stand after a turn: the 31st becomes the 1st of a shorter month. */
export const turned = (moment: Moment, shown: readonly number[], limits: Limits) =>
  fitted(moment, shown, limits, (place, number, least, most) => (place === 1 && number > most ? most : least))
