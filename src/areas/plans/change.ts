import { ref, watch, type Ref } from 'vue'

/**
 * A copy of what the server has, to be changed. News from there take its place, but never that of what somebody has
 * changed.
 */
export function useChange<T>(stored: () => T): { form: Ref<T>; isChanged: () => boolean } {
  const text = () => JSON.stringify(stored())
  const copy = () => JSON.parse(text()) as T
  const form = ref(copy()) as Ref<T>
  const isLike = (other: string) => JSON.stringify(form.value) === other
  watch(text, (_now, before) => isLike(before) && (form.value = copy()))
  return { form, isChanged: () => !isLike(text()) }
}
