import { cloneJSON, isSame } from './values'

/** The fields of `mine` that differ from `before`, laid over the record as it is `now`. */
export function changesOver<T>(mine: T, before: T, now: T): T {
  if (typeof mine !== 'object' || !mine || !before || !now) return mine
  const changed = Object.entries(mine).filter(([field, value]) => !isSame(value, before[field as keyof T]))
  return { ...now, ...Object.fromEntries(changed) }
}

/** For each of a list its place in the one `before`: where the very same stands, or else the next of its kin, the closest first. */
export function origins<T>(
  list: readonly T[],
  before: readonly T[],
  ...kins: ((one: T, other: T) => boolean)[]
) {
  const free = new Set(before.keys())
  const places = list.map((): number | undefined => undefined)
  const find = (isIt: (typeof kins)[number]) =>
    list.forEach((one, at) => {
      if (places[at] !== undefined) return
      for (const place of free)
        if (isIt(one, before[place]!)) {
          places[at] = place
          free.delete(place)
          return
        }
    })
  for (const isKin of [isSame, ...kins]) find(isKin)
  return places
}

/**
 * Servers take lists as a whole, and somebody else may have changed one meanwhile: what was added, changed or taken out
 * here since `before` is laid over the list as it is `now`. What is new on both sides stands once if it is the same.
 */
export function laidOver<T>(
  mine: readonly T[],
  before: readonly T[],
  now: readonly T[],
  keyOf: (one: T) => unknown = (one) => one,
): T[] {
  const isKin = (one: T, other: T) => String(keyOf(one)) === String(keyOf(other))
  const own = origins(mine, before, isKin)
  const present = origins(now, before, isKin)
  const kept = now.flatMap((one, at) => {
    const place = present[at]
    if (place === undefined) return [one]
    const here = own.indexOf(place)
    return here < 0 ? [] : [changesOver(mine[here]!, before[place]!, one)]
  })

  const theirs = now.filter((_, at) => present[at] === undefined)
  /** A server may add to a row what only it knows. */
  const holds = (one: T, other: T) =>
    isKin(one, other) && (typeof other !== 'object' || isSame({ ...one, ...other }, one))
  const added = mine.filter((one, at) => {
    const place = own[at]
    if (place !== undefined) return !present.includes(place) && !isSame(one, before[place])
    const same = theirs.findIndex((other) => holds(other, one))
    if (same >= 0) theirs.splice(same, 1)
    return same < 0
  })
  return [...kept, ...added]
}

/**
 * For a form about something that colleagues change, too. Answers with what is to be sent: what the server has now, and
 * over it only what was changed here since `before`.
 */
export function overLatest<T>(
  latest: () => Promise<T>,
  lay: (mine: T, before: T, now: T) => T = changesOver,
) {
  let known: T | undefined
  let sent: T | undefined
  return async (mine: T, before: T): Promise<T> => {
    const now = await latest()
    // What went out may have arrived though no reply came. Then it is no colleague's, and can be taken back.
    known = sent !== undefined && isSame(lay(sent, known!, now), now) ? sent : (known ?? before)
    sent = cloneJSON(mine)
    return lay(mine, known, now)
  }
}
