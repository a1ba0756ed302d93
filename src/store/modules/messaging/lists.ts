/* Lists of records that are known by one of their fields. Each change gives a new list. */

type Key = string
type Keyed = Record<string, unknown>

export const without = <T extends Keyed>(list: readonly T[], key: Key, record: Keyed): T[] =>
  list.filter((one) => one[key] !== record[key])

/** Adds a record that isn't there yet. */
export const added = <T extends Keyed>(list: readonly T[], key: Key, record: T): T[] =>
  list.some((one) => one[key] === record[key]) ? [...list] : [...list, record]

/** Puts a record at the end, in place of an earlier one. */
export const renewed = <T extends Keyed>(list: readonly T[], key: Key, record: T): T[] => [
  ...without(list, key, record),
  record,
]

/** Replaces a record, or removes it. */
export const updated = <T extends Keyed>(list: readonly T[], key: Key, record: T, isRemove = false): T[] =>
  isRemove ? without(list, key, record) : list.map((one) => (one[key] === record[key] ? { ...record } : one))
