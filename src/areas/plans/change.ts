import { ref, watch, type Ref } from 'vue'

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/**
 * A copy of what the server has, to be changed. News from there take the place of each field that nobody has changed,
 * so what a colleague does meanwhile isn't undone.
 */
export function useChange<T extends object>(stored: () => T): Ref<T> {
  const copy = () => JSON.parse(JSON.stringify(stored())) as T
  const form = ref(copy()) as Ref<T>
  watch(copy, (now, before) => {
    for (const field of Object.keys(now) as (keyof T)[])
      if (isSame(form.value[field], before[field])) form.value[field] = now[field]
  })
  return form
}
