import { ref, watch, type Ref } from 'vue'
import { changesOver } from '@/functions/lists'

/**
 * A copy of what the server has, to be changed. News from there take the place of each field that nobody has changed,
 * so what a colleague does meanwhile isn't undone.
 */
export function useChange<T extends object>(stored: () => T): Ref<T> {
  const copy = () => JSON.parse(JSON.stringify(stored())) as T
  const form = ref(copy()) as Ref<T>
  watch(copy, (now, before) => Object.assign(form.value, changesOver(form.value, before, now)))
  return form
}
