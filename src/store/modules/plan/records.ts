import { computed, shallowReactive, toRaw, type ComputedRef } from 'vue'

/** The plan server's ids; a number and its text name the same record. */
export type Id = number | string

export const sameId = (one: Id | undefined | null, other: Id | undefined | null) =>
  String(one) === String(other)

/** An id that names a record, not "none". */
export const isId = (id: unknown): id is Id => Number(id) > 0

/**
 * Records by their id, in the order they came. A record is never written to: its successor takes its place, so
 * whoever shows one sees the change without Vue looking into every field.
 */
export interface RecordsOf<T> {
  /** All of them; a new list after a change. */
  readonly list: ComputedRef<readonly T[]>
  get(id: Id | undefined): T | undefined
  set(record: T): void
  /** Lays fields over a record, if it is there. */
  patch(id: Id, fields: Partial<T>): void
  delete(id: Id): void
  /** Keeps only the records that pass. */
  retain(keep: (record: T) => boolean): void
  clear(): void
}

export function recordsOf<T extends object>(idOf: (record: T) => Id): RecordsOf<T> {
  const records = shallowReactive(new Map<string, T>())
  const raw = toRaw(records)
  return {
    list: computed(() => {
      // Its size stands for all of the map; to walk the reactive map itself would take ten times as long.
      void records.size
      return [...raw.values()]
    }),
    get: (id) => records.get(String(id)),
    set: (record) => void records.set(String(idOf(record)), record),
    patch(id, fields) {
      const record = raw.get(String(id))
      if (record) records.set(String(id), { ...record, ...fields })
    },
    delete: (id) => void records.delete(String(id)),
    retain(keep) {
      for (const [id, record] of [...raw]) if (!keep(record)) records.delete(id)
    },
    clear: () => records.clear(),
  }
}

/** Save actions take one record or a list of them. */
export const listOf = <T>(value: T | readonly T[]): readonly T[] =>
  Array.isArray(value) ? (value as readonly T[]) : [value as T]
