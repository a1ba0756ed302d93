import { onScopeDispose } from 'vue'
import { askBeforeLeaving } from '@/composables/draft'
import { usePage } from '@/platform/pages'
import { draftKey, personal } from '@/session'
import type { Values } from './fields'
import type { FormStart, OpenForm } from './form'

const pause = 500

/**
 * Keeps what is typed into a form of the office while its page is open, after each pause. `typed` is what was there when
 * the phone closed the app; a form of another page or record is another one.
 */
export function useFormDraft(record: Values) {
  const { route, queryText } = usePage()
  const key = draftKey + route
  const start = queryText + JSON.stringify(record)
  const kept = personal.get<{ start: string; form: Values; ruled?: FormStart['ruled'] }>(key)
  const typed = kept?.start === start ? kept : undefined
  let isRestored = !!typed
  let form: OpenForm | undefined
  let waiting: ReturnType<typeof setTimeout> | undefined

  function keep() {
    clearTimeout(waiting)
    if (waiting && form?.isTouched()) personal.set(key, { start, form: form.values, ruled: form.ruled })
    waiting = undefined
  }
  // A phone that puts the app aside may close it without another word.
  const aside = () => document.hidden && keep()
  document.addEventListener('visibilitychange', aside)
  onScopeDispose(() => {
    document.removeEventListener('visibilitychange', aside)
    clearTimeout(waiting)
    personal.remove(key)
  })
  const isFilled = () => isRestored || !!form?.isTouched()
  askBeforeLeaving(isFilled)

  return {
    typed,
    isFilled,
    /** Follows a form from now on; the second one begins anew. */
    follow(opened: OpenForm) {
      if (form) isRestored = false
      form = opened
      opened.onChange(() => {
        if (form !== opened) return
        clearTimeout(waiting)
        waiting = setTimeout(keep, pause)
      })
    },
  }
}
