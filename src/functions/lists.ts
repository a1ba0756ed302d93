import { isSame } from './values'

/** By their keys; of several with the same one, each has its turn. */
function keyed<T>(list: readonly T[], keyOf: (one: T) => unknown) {
  const times = new Map<string, number>()
  return new Map(
    list.map((one) => {
      const key = String(keyOf(one))
      times.set(key, (times.get(key) ?? 0) + 1)
      return [`${key} ${times.get(key)}`, one]
    }),
  )
}

/** The fields of `mine` that differ from `before`, laid over the record as it is `now`. */
export function changesOver<T>(mine: T, before: T, now: T): T {
  if (typeof mine !== 'object' || !mine || !before || !now) return mine
  const changed = Object.entries(mine).filter(([field, value]) => !isSame(value, before[field as keyof T]))
  return { ...now, ...Object.fromEntries(changed) }
}

/**
 * Servers take lists as a whole, and somebody else may have changed one meanwhile: what was added, changed or taken out
 * here since `before` is laid over the list as it is `now`.
 */
export function laidOver<T>(
  mine: readonly T[],
  before: readonly T[],
  now: readonly T[],
  keyOf: (one: T) => unknown = (one) => one,
): T[] {
  const [own, old, present] = [mine, before, now].map((list) => keyed(list, keyOf)) as [
    Map<string, T>,
    Map<string, T>,
    Map<string, T>,
  ]
  const kept = [...present].flatMap(([key, one]) => {
    const [here, was] = [own.get(key), old.get(key)]
    if (here === undefined) return was === undefined ? [one] : []
    return [was === undefined ? here : changesOver(here, was, one)]
  })
  const more = [...own].filter(([key, one]) => !present.has(key) && !isSame(one, old.get(key)))
  return [...kept, ...more.map(([, one]) => one)]
}
