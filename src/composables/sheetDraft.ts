import { computed, onScopeDispose, watch, type ComputedRef } from 'vue'
import { isOnlyTyped, isSentElsewhere, thisLogin, unsentOf } from '@/session'
import type { Submit } from './submit'

interface Sheet<T> {
  /** What it is about; app-wide. */
  name: string
  form: () => T
  /** What the form holds as long as nothing is changed, where that has to load first. */
  start?: () => T | undefined
  save: Submit<[]>
}

function changesIn<T extends object>(form: T, start: T): Partial<T> {
  const fields = Object.entries(form) as [keyof T, unknown][]
  const changed = fields.filter(([field, value]) => JSON.stringify(value) !== JSON.stringify(start[field]))
  return Object.fromEntries(changed) as Partial<T>
}

/**
 * What is filled in in a sheet over a page. Whoever leaves that while it is being saved, or after the reply was lost,
 * finds it there again, until the server has taken it; so does whoever had the app closed by the phone. Answers whether
 * something would be lost with the sheet.
 */
export function useSheetDraft<T extends object>({ name, form, start, save }: Sheet<T>): ComputedRef<boolean> {
  // Only the fields that were changed: somebody else may change the others meanwhile.
  const left = unsentOf<Partial<T>>(`sheet ${name}`)
  save.sheet = left
  // Whoever opens it again sees what the server has, and what they had changed.
  if (left.state === 'unknown') left.state = 'typed'
  const first = JSON.parse(JSON.stringify(form())) as T
  const begun = start ?? (() => first)
  const changes = computed(() => {
    const before = begun()
    return before && changesIn(form(), before)
  })
  const isChanged = () => Object.keys(changes.value ?? {}).length > 0

  watch(
    () => !!begun(),
    (isThere) => isThere && Object.assign(form(), left.data),
    { immediate: true },
  )
  // The phone may close the app without another word.
  const keep = () => changes.value && (left.data = isChanged() ? changes.value : undefined)
  watch(changes, keep)
  // It was sent from a sheet that was left, and has arrived.
  watch(
    () => isSentElsewhere(left, save),
    (isSent) => !isSent && !left.data && Object.assign(form(), begun()),
  )
  // Whoever was told what is missing goes on with it.
  watch(
    () => save.busy,
    (isBusy) => !isBusy && keep(),
  )
  const same = thisLogin()
  onScopeDispose(() => {
    save.isLeft = true
    if (!same()) return
    if (!isOnlyTyped(left)) keep()
    else if (changes.value) left.data = undefined
  })
  return computed(() => isChanged() && left.state !== 'unknown')
}
