import { sortList } from '@/functions/sortList'

/** What a list shows of somebody. */
export interface IndexedRow {
  name?: string | null
  avatar?: string | null
  /** A tag after the name. */
  workRoleName?: string | null
  companyName?: string | null
  departmentName?: string | null
  /** Whom the icon at the end calls. An empty one says that there is no number; without it there is no icon. */
  phone?: string | null
  /** A button before it writes to the person. */
  chat?: boolean
  /** A pencil at the end: the row leads to where the person is changed. */
  edit?: boolean
  /** What the button at the end says. */
  text?: string
}

export interface Entry<T> {
  id: string | number
  person: T
  row: IndexedRow
}

/** Ordered by the initials of the names. Whoever has no name is not in such a list. */
function byInitial<T extends { id: string | number }>(
  people: readonly T[],
  rowOf: (person: T) => IndexedRow,
): Entry<T>[] {
  const list = people.map((person) => {
    const row = rowOf(person)
    return { name: row.name ?? '', entry: { id: person.id, person, row } }
  })
  return sortList({ list, key: 'name' }).flatMap(({ data }) => data.map(({ entry }) => entry))
}

/**
 * Gives people their places as they come, page by page. Each page is ordered by itself and goes below those before, so
 * that nobody moves away under the finger, and a long list costs no more than its last page.
 */
export function placing<T extends { id: string | number }>(rowOf: (person: T) => IndexedRow) {
  let known: readonly T[] = []
  let entries: readonly Entry<T>[] = []
  return (people: readonly T[]) => {
    const grown = known.every((person, at) => person === people[at])
    const before = grown ? entries : []
    entries = [...before, ...byInitial(people.slice(grown ? known.length : 0), rowOf)]
    known = people
    return entries
  }
}
