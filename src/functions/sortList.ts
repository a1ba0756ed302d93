import { initialOf } from './initials'

export interface LetterGroup<T> {
  letter: string
  data: T[]
}

/** Stands behind Z while the list is sorted. */
const last = 'Z#'

/**
 * Groups people by the pinyin initial of their name, "#" at the end for digits and the like. Sorts the list in
 * place, trims the names and leaves the initial in `sort`; whoever has no name is in no group.
 */
export function sortList<K extends string, T extends { [key in K]?: string } & { sort?: string }>({
  list,
  key,
}: {
  list: T[]
  key: K
}): LetterGroup<T>[] {
  const named = list.map((item) => {
    const name = (item[key] ?? '').trim()
    return Object.assign(item, { [key]: name, sort: name ? (initialOf(name) ?? last) : undefined })
  })
  const initials = [...new Set(named.map(({ sort }) => sort ?? ''))].sort()
  list.sort((one, other) => initials.indexOf(one.sort ?? '') - initials.indexOf(other.sort ?? ''))
  return initials.filter(Boolean).map((initial) => {
    const data = list.filter(({ sort }) => sort === initial)
    const letter = initial === last ? '#' : initial
    return { letter, data: data.map((item) => Object.assign(item, { sort: letter })) }
  })
}
