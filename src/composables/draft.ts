import { effectScope, onScopeDispose, watch } from 'vue'
import { cloneJSON } from '@/functions/values'
import { mayLeave } from '@/platform/feedback'
import { closePage, holdPage, onBack, usePage } from '@/platform/pages'
import { isOnlyTyped, thisLogin } from '@/session'
import { letterOf, turnTo, type LetterPlace } from './letters'

/** The main form says where the letter of its page lies; what the page keeps besides is a `part` of that letter. */
export type DraftPlace<Form = object> = ((LetterPlace & { part?: undefined }) | { part: string }) & {
  /** It outlives the page: whoever returns finds it, until it is empty again. Sending it empties it. */
  stays?: boolean
  /**
   * How far the matter has come that the form is about, as the server says, such as the state of an inspection. Once that
   * has moved on, what was sent before has arrived, and the form opens empty.
   */
  round?: string
  /** Fields that the form fills in by itself, such as where the person is. That alone is nothing to keep, and no change. */
  byItself?: readonly (keyof Form & string)[]
}

/**
 * Keeps what belongs to an open page. `found` is what was there when the phone closed the app, or when the person left
 * without knowing whether it had arrived; `keep` takes what stands now, or nothing.
 */
export function useKept<T>(place: DraftPlace<T> = {}) {
  const { part = '', stays, round, byItself, ...about } = place
  const page = usePage()
  const letter = letterOf(page, part ? undefined : about)
  if (round !== undefined) turnTo(letter, round)

  let isGone = false
  function keep(form: T | undefined) {
    // What still changes in a form that was left goes with the letter on its way, or nowhere.
    if (isGone && !stays && !letter.isOnItsWay) return
    const all = { ...letter.data }
    if (form === undefined) delete all[part]
    else all[part] = { form, stays, byItself }
    const parts = Object.values(all)
    letter.words = parts.some((part) => !part.stays) ? page.bar.titleText : undefined
    // Whoever empties the form has seen what became of it. A new one has nothing to do with what was sent without it.
    if (letter.state === 'unknown' && !letter.isOnItsWay && !(letter.data && parts.length))
      letter.state = 'typed'
    letter.data = parts.length ? all : undefined
  }

  const kept = letter.data?.[part]
  const found = kept && (cloneJSON(kept.form) as T)
  // A page that is closed has no draft, unless it may have to be sent again; an app that is closed ends no page.
  const same = thisLogin()
  onScopeDispose(() => {
    if (same() && !stays && isOnlyTyped(letter)) keep(undefined)
    isGone = true
  })
  return { found, keep }
}

/** The fields that are no longer as they were at the start; somebody else may change the others meanwhile. */
export function changesIn<T extends object>(
  form: T,
  start: T,
  byItself: readonly (keyof T)[] = [],
): Partial<T> | undefined {
  const fields = Object.entries(form) as [keyof T, unknown][]
  const changed = fields.filter(([field, value]) => JSON.stringify(value) !== JSON.stringify(start[field]))
  const isWritten = changed.some(([field]) => !byItself.includes(field))
  return isWritten ? (Object.fromEntries(changed) as Partial<T>) : undefined
}

/**
 * Keeps what somebody types for as long as the page is open. When the phone closes the app meanwhile (a call, the
 * camera, a reload), or a reply is lost and the person goes to look, the form opens as it was left.
 */
export function useTyped<T extends object>(form: T, place?: DraftPlace<NoInfer<T>>): T {
  const start = cloneJSON(form)
  const { found, keep } = useKept<Partial<T>>(place)
  Object.assign(form, found)
  const follow = () => watch(form, () => keep(changesIn(form, start, place?.byItself)), { deep: true })
  // A text that stays is emptied when it has arrived, though its page may be closed by then.
  if (place?.stays) effectScope(true).run(follow)
  else follow()
  return form
}

/** Asks before a page is left on which something was filled in: a wrong tap must not cost the work of minutes. */
export function askBeforeLeaving(isFilled: () => boolean) {
  const page = usePage()
  // A form that was on its way has arrived meanwhile, and closed the page.
  const end = new AbortController()
  onScopeDispose(() => end.abort())
  // What is on its way, or may have arrived, is kept by itself.
  const asks = () => isOnlyTyped(letterOf(page)) && isFilled()
  holdPage(asks)
  onBack(() => {
    if (!asks()) return false
    void mayLeave(end.signal).then((leaves) => leaves && closePage(page))
    return true
  })
}

/** `useTyped` for a form that takes a while to fill in: whoever goes back by a wrong tap is asked first. */
export function useDraft<T extends object>(form: T, place?: DraftPlace<NoInfer<T>>): T {
  const start = cloneJSON(form)
  askBeforeLeaving(() => !!changesIn(form, start, place?.byItself))
  return useTyped(form, place)
}
