import { onScopeDispose, shallowReactive, watch, type Ref } from 'vue'
import { latestOnly } from '@/composables/latest'
import { usePlanStore } from '@/store/modules/plan'
import { markedDialogs, searchDialogs, type DialogRow } from '@/store/modules/plan/api/dialogs'
import type { DialogFilter } from '@/store/modules/plan/dialogs/rows'
import { withFound } from './rows'

/**
 * Asks the server for what the phone doesn't know: conversations, people and messages that hold the words or, with
 * the filter "mark", marked messages. `own` gives the rows that the phone found by itself.
 */
export function useSearch(words: Ref<string>, filter: Ref<DialogFilter>, own: () => readonly DialogRow[]) {
  const plan = usePlanStore()
  const begin = latestOnly()
  let timer: ReturnType<typeof setTimeout> | undefined

  const search = shallowReactive({
    /** All rows as they stood at the answer; none while the phone's own are enough. */
    rows: [] as readonly DialogRow[],
    busy: false,
    failure: undefined as unknown,
    run(delay = 0) {
      const isLatest = begin()
      clearTimeout(timer)
      search.failure = undefined
      search.busy = words.value !== '' || filter.value === 'mark'
      if (search.busy) timer = setTimeout(() => ask(isLatest), delay)
    },
  })

  async function ask(isLatest: () => boolean) {
    try {
      const { data } = await (words.value ? searchDialogs(words.value) : markedDialogs())
      if (isLatest()) search.rows = withFound(own(), data ?? [])
    } catch (failure) {
      if (isLatest()) search.failure = failure
    } finally {
      if (isLatest()) search.busy = false
    }
  }

  watch([words, filter, () => plan.projectId], ([next], [before]) => {
    search.rows = []
    // The server is asked once the typing rests.
    search.run(next && next !== before ? 600 : 0)
  })
  onScopeDispose(() => {
    begin()
    clearTimeout(timer)
  })
  return search
}
