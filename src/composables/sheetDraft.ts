import { computed, onScopeDispose, watch, type ComputedRef } from 'vue'
import { draftKey, personal, thisLogin } from '@/session'
import type { Submit } from './submit'

interface Sheet<T> {
  /** What it is about; app-wide. */
  name: string
  form: () => T
  /** What the form holds as long as nothing is changed, where that has to load first. */
  start?: () => T | undefined
  save: Submit<[]>
}

interface Left<T> {
  /** Only these fields: somebody else may change the others meanwhile. */
  changes: Partial<T>
  at: number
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
  const key = `${draftKey}sheet ${name}`
  const same = thisLogin()
  const first = JSON.parse(JSON.stringify(form())) as T
  const begun = start ?? (() => first)
  const changes = computed(() => {
    const before = begun()
    return before && changesIn(form(), before)
  })
  const isChanged = () => Object.keys(changes.value ?? {}).length > 0
  const keep = () => {
    if (!changes.value) return
    if (isChanged()) personal.set(key, { changes: changes.value, at: Date.now() } satisfies Left<T>)
    else personal.remove(key)
  }

  watch(
    () => !!begun(),
    (isThere) => isThere && Object.assign(form(), personal.get<Left<T>>(key)?.changes),
    { immediate: true },
  )
  // The phone may close the app without another word.
  watch(changes, keep)
  onScopeDispose(() => {
    if (!same() || !changes.value) return
    const waits = save.busy || save.outcome === 'unknown'
    if (!waits || !isChanged()) return personal.remove(key)
    keep()
    save.whenLeft = (outcome) => outcome === 'done' && same() && personal.remove(key)
  })
  return computed(() => isChanged() && save.outcome !== 'unknown')
}
