import { onScopeDispose, watch } from 'vue'
import { modal } from '@/platform/feedback'
import { closePage, onBack, usePage } from '@/platform/pages'
import { draftKey, personal } from '@/session'

interface Kept<T> {
  /** What the page was opened with and the form began with: one that begins otherwise is another one. */
  start: string
  form: T
}

/**
 * Keeps what somebody types for as long as the page is open. When the phone closes the app meanwhile (a call, the
 * camera, a reload), the form opens as it was left. `store` says where; passwords don't belong into any. `part` names what
 * a page keeps besides its form.
 */
export function useTyped<T extends object>(form: T, store = personal, part = ''): T {
  const { route, queryText } = usePage()
  const key = draftKey + route + part
  const start = queryText + JSON.stringify(form)
  const kept = store.get<Kept<T>>(key)
  if (kept?.start === start) Object.assign(form, kept.form)
  watch(form, () => store.set(key, { start, form } satisfies Kept<T>), { deep: true })
  // A page that is closed has no draft; an app that is closed ends no page.
  onScopeDispose(() => store.remove(key))
  return form
}

/** Asks before a page is left on which something was filled in: a wrong tap must not cost the work of minutes. */
export function askBeforeLeaving(isFilled: () => boolean) {
  const page = usePage()
  // A form that was on its way has arrived meanwhile, and closed the page.
  const end = new AbortController()
  onScopeDispose(() => end.abort())
  onBack(() => {
    const filled = isFilled()
    if (filled) void leave()
    return filled
  })

  async function leave() {
    const question = {
      content: '填写的内容还没有提交，确定离开吗？',
      cancelText: '继续填写',
      confirmText: '离开',
    }
    const { confirmed } = await modal(question, end.signal)
    if (confirmed) closePage(page)
  }
}

/** `useTyped` for a form that takes a while to fill in: whoever goes back by a wrong tap is asked first. */
export function useDraft<T extends object>(form: T, store = personal): T {
  const start = JSON.stringify(form)
  askBeforeLeaving(() => JSON.stringify(form) !== start)
  return useTyped(form, store)
}
