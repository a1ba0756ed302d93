import { computed, shallowReactive, toRaw, type ComputedRef } from 'vue'

/** The plan server's ids; a number and its text name the same record. */
export type Id = number | string

export const sameId = (one: Id | undefined | null, other: Id | undefined | null) =>
  // Thousands are compared at a time, and most of them are of one type.
  one === other || (typeof one !== typeof other && String(one) === String(other))

let now = 0
/** Moments are numbers that grow. */
export const moment = () => ++now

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
  /** Whether it was deleted after a moment, also if it wasn't there. */
  hasGone(id: Id | undefined, then: number): boolean
  /** Keeps only the records that pass, and those that came after a moment. */
  retain(keep: (record: T) => boolean, then?: number): void
  clear(): void
}

/** `changed` hears what stood in a record's place, and what does now. */
export function recordsOf<T extends object>(
  idOf: (record: T) => Id,
  changed?: (before: T | undefined, after: T | undefined) => void,
): RecordsOf<T> {
  const records = shallowReactive(new Map<string, T>())
  const raw = toRaw(records)
  /** When each came or went. */
  const turns = new Map<string, number>()
  const isSince = (key: string, then: number) => (turns.get(key) ?? 0) > then
  const put = (id: Id, record: T | undefined) => {
    const key = String(id)
    const before = raw.get(key)
    if (!before || !record) turns.set(key, moment())
    if (record) records.set(key, record)
    else records.delete(key)
    changed?.(before, record)
  }
  return {
    list: computed(() => {
      // Its size stands for all of the map; to walk the reactive map itself would take ten times as long.
      void records.size
      return [...raw.values()]
    }),
    get: (id) => records.get(String(id)),
    set: (record) => put(idOf(record), record),
    patch(id, fields) {
      const record = raw.get(String(id))
      if (record) put(id, { ...record, ...fields })
    },
    delete: (id) => put(id, undefined),
    hasGone: (id, then) => !raw.has(String(id)) && isSince(String(id), then),
    retain(keep, then = Infinity) {
      for (const [id, record] of [...raw]) {
        if (keep(record) || isSince(id, then)) continue
        put(id, undefined)
        // It may only have moved to another list.
        turns.delete(id)
      }
    },
    clear() {
      records.clear()
      turns.clear()
    },
  }
}

/** Records that belong to something: messages to a conversation, sub-tasks to a task. */
export interface OwnedRecords<T> extends RecordsOf<T> {
  /** Those of one owner, in the order of their ids; a new list after a change. */
  of(owner: Id | undefined): readonly T[]
}

const none: readonly never[] = []

/** Where a record with this id stands in a list in the order of ids, or would stand. */
function placeIn(list: readonly { id: Id }[], id: Id): number {
  let [from, to] = [0, list.length]
  while (from < to) {
    const middle = (from + to) >> 1
    if (Number(list[middle]?.id) < Number(id)) from = middle + 1
    else to = middle
  }
  return from
}

export function ownedRecords<T extends { id: number }>(
  ownerOf: (record: T) => Id | undefined,
): OwnedRecords<T> {
  const lists = shallowReactive(new Map<string, readonly T[]>())
  const raw = toRaw(lists)

  function place({ id }: T, owner: Id | undefined, record?: T) {
    if (!isId(owner)) return
    const key = String(owner)
    const list = raw.get(key) ?? none
    const at = placeIn(list, id)
    const rest = list.slice(sameId(list[at]?.id, id) ? at + 1 : at)
    const next = record ? [...list.slice(0, at), record, ...rest] : [...list.slice(0, at), ...rest]
    if (next.length) lists.set(key, next)
    else lists.delete(key)
  }

  const records = recordsOf<T>(
    ({ id }) => id,
    (before, after) => {
      const [left, owner] = [before && ownerOf(before), after && ownerOf(after)]
      if (before && !sameId(left, owner)) place(before, left)
      if (after) place(after, owner, after)
    },
  )
  return {
    ...records,
    of: (owner) => lists.get(String(owner)) ?? none,
    clear() {
      records.clear()
      lists.clear()
    },
  }
}

/** Save actions take one record or a list of them. A server may send `null` for either. */
export const listOf = <T extends object | Id>(value: T | readonly T[] | null | undefined): readonly T[] =>
  (Array.isArray(value) ? (value as readonly T[]) : [value as T | null]).filter((one) => one != null)

/** Flags of a message are "0" as well as empty. */
export const isSet = (flag: unknown) => Boolean(flag) && flag !== '0'
