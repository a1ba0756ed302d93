import { computed, watch } from 'vue'
import type { PagedList } from '@/composables/pagedList'

/** A list without the rows that don't count here. While none is left, the next page is asked for. */
export function filteredList<T>(list: PagedList<T>, counts: (row: T) => boolean) {
  const shown = computed(() => ({ ...list, rows: list.rows.filter(counts) }))
  watch(shown, ({ rows, state }) => void (!rows.length && state === 'more' && list.more()))
  return shown
}
