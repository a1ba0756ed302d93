import { computed, shallowRef, watch } from 'vue'
import type { GrowingList } from '@/composables/pagedList'
import { useSubmit } from '@/composables/submit'
import type { IndexedRow } from './entries'

interface Known {
  id: string | number
}

export type Ticks<T extends Known> = ReturnType<typeof useTicks<T>>

/**
 * Whom somebody ticks in a list of people, in the order of the taps. A tick outlives a search: a page that has acted on
 * them calls `clear`. `<IndexedList>` shows the ticks, `<TickAll>` ticks all, `<Ticked>` says who it is.
 */
export function useTicks<T extends Known>(list: GrowingList<T>, row: (person: T) => IndexedRow) {
  const people = shallowRef<readonly T[]>([])
  const ids = computed(() => new Set(people.value.map(({ id }) => id)))
  const has = ({ id }: Known) => ids.value.has(id)
  const without = (others: readonly T[]) => {
    const gone = new Set(others.map(({ id }) => id))
    return people.value.filter(({ id }) => !gone.has(id))
  }

  /** So many were listed at most: a search finds fewer. */
  const most = shallowRef(0)
  watch(
    () => list.rows,
    (rows) => {
      most.value = Math.max(most.value, list.total ?? 0)
      // Somebody may have got another name or photo since the tick.
      const newer = new Map(people.value.length ? rows.map((person) => [person.id, person]) : [])
      if (newer.size) people.value = people.value.map((person) => newer.get(person.id) ?? person)
    },
  )

  /** Whoever has no name isn't listed, and is never ticked unseen. */
  const found = computed(() => list.rows.filter((person) => row(person).name?.trim()))
  const isAll = computed(() => list.state === 'complete' && !!found.value.length && found.value.every(has))
  const toggleAll = useSubmit(async () => {
    // By now the list knows of words that were typed right before the tap.
    await new Promise((resolve) => setTimeout(resolve))
    if (isAll.value) people.value = without(found.value)
    else if (await list.rest()) people.value = [...without(found.value), ...found.value]
    else if (list.state === 'failed') throw list.failure
  })

  return {
    row,
    has,
    toggle: (person: T) => (people.value = has(person) ? without([person]) : [...people.value, person]),
    /** Whoever isn't among them can't be ticked any more. */
    keepOf(present: readonly T[]) {
      people.value = people.value.filter(({ id }) => present.some((one) => one.id === id))
      most.value = present.length
    },
    clear() {
      people.value = []
      most.value = 0
    },
    /** Everybody who is found, also those who have yet to be loaded. */
    toggleAll,
    get people() {
      return people.value
    },
    /** How many there are to choose from. */
    get most() {
      return Math.max(most.value, list.total ?? 0)
    },
    get found() {
      return found.value
    },
    get isAll() {
      return isAll.value
    },
  }
}
