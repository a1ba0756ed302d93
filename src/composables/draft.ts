import { onScopeDispose, watch } from 'vue'
import { mayLeave, modal } from '@/platform/feedback'
import { closePage, holdPage, onBack, redirect, usePage, type OpenPage } from '@/platform/pages'
import { draftKey, personal, thisLogin } from '@/session'
import { useChanged } from './changed'
import { outgoingOf } from './outgoing'

interface Kept<T> {
  /** What the form began with: one that begins otherwise is another one. */
  start: string
  form: T
  /** It was sent, and no reply has come: where the person sees whether it arrived. */
  doubt?: string
  at: number
}

export interface DraftPlace {
  /** Where it lies; passwords don't belong into any. */
  store?: typeof personal
  /** What a page keeps besides its form. */
  part?: string
  /** It outlives the page: whoever returns finds it, until it is empty again. Sending it empties it. */
  stays?: boolean
  /** Whom or what it is about, for a page whose query says more than that. */
  of?: string
}

/**
 * Keeps what belongs to an open page. `found` is what was there when the phone closed the app, or when the person left
 * without knowing whether it had arrived; `keep` takes what stands now, or nothing.
 */
export function useKept<T>(start: string, { store = personal, part = '', stays, of }: DraftPlace = {}) {
  const page = usePage()
  const sent = outgoingOf(page)
  const same = thisLogin()
  const key = `${draftKey}${page.route}${part}?${of ?? page.queryText}`
  const kept = store.get<Kept<T>>(key)
  const found = kept?.start === start ? kept.form : undefined
  let form = found

  function keep(next: T | undefined) {
    form = next
    if (form === undefined) {
      // Whoever empties the form has seen what became of it.
      if (!part && !sent.busy) sent.doubt = undefined
      return store.remove(key)
    }
    try {
      store.set(key, { start, form, doubt: sent.doubt, at: Date.now() } satisfies Kept<T>)
    } catch (failure) {
      // It is still on the screen; only a restart of the app will miss what was written last.
      console.warn('The phone has no room for a draft:', failure)
    }
  }

  if (found !== undefined && kept?.doubt !== undefined && sent.doubt === undefined) {
    sent.doubt = kept.doubt
    void askWhetherDone(page, () => keep(undefined))
  }
  watch(
    () => sent.doubt,
    () => keep(form),
  )
  // A page that is closed has no draft, unless it may have to be sent again; an app that is closed ends no page.
  onScopeDispose(() => {
    if (!same()) return
    const waits = sent.busy > 0 || sent.doubt !== undefined
    if (form === undefined || (!stays && !waits)) return store.remove(key)
    keep(form)
    // Whoever sends a text that stays takes out what has arrived. Something else may have been sent from there.
    const isOver = (done: boolean) => (stays ? JSON.stringify(form) === start : done)
    if (waits) sent.left.push((done) => keep(isOver(done) ? undefined : form))
  })
  return { found, keep }
}

/** The form is open again after its reply was lost. It stays as it is until the person says that it was done. */
async function askWhetherDone(page: OpenPage, forget: () => void) {
  const sent = outgoingOf(page)
  const end = new AbortController()
  onScopeDispose(() => end.abort())
  const seen = sent.doubt ? `“${sent.doubt}”里已经有了` : '已经成功'
  const question = {
    title: '上次提交没有收到答复',
    content: `填写的内容还在。如果${seen}，就不用再提交。`,
    cancelText: '继续填写',
    confirmText: '已经成功',
  }
  if (!(await modal(question, end.signal)).confirmed) return
  forget()
  sent.doubt = undefined
  redirect(`/${page.route}?${page.queryText}`)
}

/**
 * Keeps what somebody types for as long as the page is open. When the phone closes the app meanwhile (a call, the
 * camera, a reload), or a reply is lost and the person goes to look, the form opens as it was left.
 */
export function useTyped<T extends object>(form: T, place?: DraftPlace): T {
  const start = JSON.stringify(form)
  const { found, keep } = useKept<T>(start, place)
  if (found) keep(Object.assign(form, found))
  watch(form, () => keep(JSON.stringify(form) === start ? undefined : form), { deep: true })
  return form
}

/** Asks before a page is left on which something was filled in: a wrong tap must not cost the work of minutes. */
export function askBeforeLeaving(isFilled: () => boolean) {
  const page = usePage()
  const sent = outgoingOf(page)
  // A form that was on its way has arrived meanwhile, and closed the page.
  const end = new AbortController()
  onScopeDispose(() => end.abort())
  // What is on its way, or may have arrived, is kept by itself.
  const asks = () => !sent.busy && sent.doubt === undefined && isFilled()
  holdPage(asks)
  onBack(() => {
    if (!asks()) return false
    void mayLeave(end.signal).then((leaves) => leaves && closePage(page))
    return true
  })
}

/** `useTyped` for a form that takes a while to fill in: whoever goes back by a wrong tap is asked first. */
export function useDraft<T extends object>(form: T, place?: DraftPlace): T {
  const isChanged = useChanged(form)
  askBeforeLeaving(() => isChanged.value)
  return useTyped(form, place)
}
