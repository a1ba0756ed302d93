import { computed, type ComputedRef } from 'vue'

/** Whether a form is no longer as it began. */
export function useChanged(form: object): ComputedRef<boolean> {
  const start = JSON.stringify(form)
  return computed(() => JSON.stringify(form) !== start)
}
