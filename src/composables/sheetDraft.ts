import { computed, onScopeDispose, watch } from 'vue'
import { toast } from '@/platform/feedback'
import { stillSent } from '@/platform/leaving'
import { isOnlyTyped, thisLogin, unsentOf } from '@/session'
import { changesIn } from './draft'

interface Sheet<T> {
  /** What it is about; app-wide. */
  name: string
  form: () => T
  /** What the form holds as long as nothing is changed, where that has to load first. */
  start?: () => T | undefined
}

/**
 * What is filled in in a sheet over a page. Whoever leaves that while it is being saved, or after the reply was lost,
 * finds it there again, until the server has taken it; so does whoever had the app closed by the phone. Answers with the
 * letter to send, and whether something would be lost with the sheet.
 */
export function useSheetDraft<T extends object>({ name, form, start }: Sheet<T>) {
  // Only the fields that were changed: somebody else may change the others meanwhile.
  const left = unsentOf<Partial<T>>(`sheet ${name}`)
  // Whoever opens it again sees what the server has, and what they had changed.
  if (left.state === 'unknown' && !left.isOnItsWay) left.state = 'typed'
  const first = JSON.parse(JSON.stringify(form())) as T
  const begun = start ?? (() => first)
  const changes = computed(() => {
    const before = begun()
    return before && changesIn(form(), before)
  })

  watch(
    () => !!begun(),
    (isThere) => isThere && Object.assign(form(), left.data),
    { immediate: true },
  )
  if (left.isOnItsWay) {
    // It was sent from a sheet that was left.
    toast(stillSent)
    const stop = watch(
      () => left.isOnItsWay,
      () => (stop(), !left.data && Object.assign(form(), begun())),
    )
  }
  const keep = () => begun() && (left.data = changes.value)
  // The phone may close the app without another word. Whoever was told what is missing goes on with it.
  watch([changes, () => left.isOnItsWay], keep)
  const same = thisLogin()
  onScopeDispose(() => {
    if (!same()) return
    if (!isOnlyTyped(left)) keep()
    else if (begun()) left.data = undefined
  })
  return { letter: left, isFilled: computed(() => !!changes.value && left.state !== 'unknown') }
}
