/* Numbers as people write them: texts, so that no zero is lost at the end, and no digit of a large amount. */

export interface NumberLimits {
  min?: number
  max?: number
  /** The most decimals that can be typed. */
  places?: number
  /** The most digits that can be typed. */
  digits?: number
  /** With how many decimals the number stands once it is left; it is rounded to that. */
  precision?: number
}

/** What stays of a text while it is typed: a minus in front, digits and one point. Bounds have to wait. */
export function typed(text: string, { places = Infinity, digits = Infinity }: NumberLimits = {}): string {
  const minus = /^\s*[-－−]/.test(text) ? '-' : ''
  const [whole = '', ...rest] = text
    .replace(/[。．]/g, '.')
    .replace(/[^\d.]/g, '')
    .split('.')
  const kept = whole.slice(0, digits)
  const decimals = rest.join('').slice(0, Math.min(places, digits - kept.length))
  return minus + kept + (rest.length && places > 0 ? `.${decimals}` : '')
}

/** A number in plain digits, also where JavaScript would write an exponent. */
const plain = (number: number) =>
  number.toLocaleString('en-US', { useGrouping: false, maximumFractionDigits: 20 })

/** A number with its decimals. Some designs ask for more than a number has, or for less than none. */
export const fixed = (number: number, places: number) =>
  number.toFixed(Math.min(15, Math.max(0, Number(places) || 0)))

/** Says which bound a number lies beyond, if it does: "最多31". */
export function passed(text: string, { min = -Infinity, max = Infinity }: NumberLimits): string | undefined {
  const number = /\d/.test(text) ? Number(text) : NaN
  if (number > max) return `最多${plain(max)}`
  return number < min ? `最少${plain(min)}` : undefined
}

/** The number once it is left: within its bounds, and with its decimals. Nothing typed stays nothing. */
export function settled(
  text: string,
  { min = -Infinity, max = Infinity, precision }: NumberLimits = {},
): string {
  const number = Number(text)
  if (!/\d/.test(text) || Number.isNaN(number)) return ''
  const bound = Math.min(max, Math.max(min, number))
  if (precision !== undefined) return fixed(bound, precision)
  if (bound !== number) return plain(bound)
  // A 0 that stood there stays in front of what is typed behind it.
  return text
    .replace(/\.$/, '')
    .replace(/^(-?)0+(?=\d)/, '$1')
    .replace(/^(-?)\./, '$10.')
}

/** One step up or down, without the crumbs of binary fractions. */
export function stepped(text: string, step: number, limits: NumberLimits = {}): string {
  const decimals = (written: string) => written.split('.')[1]?.length ?? 0
  const most = Math.max(decimals(text), decimals(plain(Math.abs(step))))
  return settled((Number(text || 0) + step).toFixed(most), limits)
}

/** 1234567.891 as "1,234,567.891". */
export function grouped(text: string): string {
  const [whole = '', ...decimals] = text.split('.')
  return [whole.replace(/\d(?=(\d{3})+$)/g, '$&,'), ...decimals].join('.')
}
