const minute = 60_000

/** From all of a day down to a few minutes, in milliseconds a pixel. */
export const scales = { nearest: 0.02 * minute, usual: minute / 2, farthest: 4 * minute }

/** Steps between two marks, each easy to count in. */
const steps = [1, 2, 5, 10, 30, 60, 120, 240, 360].map((minutes) => minutes * minute)

/** Narrower than this, the times at the marks would touch. */
const room = 60

/** The marks between two moments of a day: at each there is room for its time. */
export function marksOf(day: number, from: number, to: number, scale: number): number[] {
  const step = steps.find((one) => one / scale >= room) ?? 360 * minute
  const first = Math.ceil((from - day) / step)
  const last = Math.floor((to - day) / step)
  return Array.from({ length: Math.max(0, last - first + 1) }, (_, at) => day + (first + at) * step)
}

export const within = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most)
