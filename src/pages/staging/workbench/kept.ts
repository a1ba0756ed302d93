import { watch } from 'vue'
import type { Latest } from '@/composables/latest'
import { personal } from '@/session'

/** Shows what the last run had of the project until the answer comes: on a building site that takes a while. */
export function keep<T>(name: string, projectId: string, latest: Latest<T>): Latest<T> {
  const kept = personal.get<{ projectId: string; value: T }>(name)
  if (kept?.projectId === projectId) latest.value = kept.value
  watch(
    () => latest.value,
    (value) => personal.set(name, { projectId, value }),
  )
  return latest
}
