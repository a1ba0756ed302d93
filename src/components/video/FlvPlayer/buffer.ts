export type Range = readonly [from: number, to: number]

export interface Held {
  /** What is there to be played, in seconds. */
  ranges: readonly Range[]
  position: number
  /** Where it stood at the last look: a paused picture stays. */
  before: number
  live: boolean
}

/** The clock runs this far past a picture whose next one is late. */
const late = 0.5

/** Where a stream should go on, and what can go: live pictures stay near the newest, and memory stays level. */
export function tend({ ranges, position, before, live }: Held): { seek?: number; remove?: Range } {
  const [start, end] = ranges.at(-1) ?? []
  if (start === undefined || end === undefined) return {}
  const behind = live && position !== before && end - position > 3
  const seek = behind ? end : position < start || position > end + late ? start : undefined
  const [old] = ranges.slice(0, -1)
  if (old) return { seek, remove: old }
  if (position - start > 10) return { seek, remove: [0, position - 3] }
  if (live && end - position > 10) return { seek, remove: [0, end - 3] }
  return { seek }
}
