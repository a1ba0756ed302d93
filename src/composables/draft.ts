import { effectScope, onScopeDispose, watch } from 'vue'
import { actionSheet, mayLeave } from '@/platform/feedback'
import {
  closePage,
  holdPage,
  onBack,
  push,
  redirect,
  topPage,
  usePage,
  type OpenPage,
} from '@/platform/pages'
import type { KeyValueStore } from '@/platform/storage'
import { isOnlyTyped, isSentElsewhere, personal, thisLogin, unsentOf, type Unsent } from '@/session'
import { useChanged } from './changed'

interface Part {
  /** What the form began with: one that begins otherwise is another one. */
  start: string
  form: unknown
  stays?: boolean
}
/** What a page keeps, by the name of the part. All of it is sent together. */
export type Forms = Record<string, Part>

export interface DraftPlace {
  /** `runStorage` for what is about somebody else. Passwords don't belong into any. */
  store?: KeyValueStore
  /** What a page keeps besides its form. */
  part?: string
  /** It outlives the page: whoever returns finds it, until it is empty again. Sending it empties it. */
  stays?: boolean
  /** Whom or what it is about, where that isn't the current project and the page's query. */
  of?: string
  /** The turn of its matter, such as the state of an inspection. What was sent for another one has arrived. */
  round?: string
}

/** Only pages that keep or send something are in there. */
const records = new WeakMap<OpenPage, Unsent<Forms>>()

/** What a page has written, once something in it is kept or sent. */
export const formsIn = (page: OpenPage) => records.get(page)

/** The first one who asks says what the forms of a page are about, and where they lie. */
export function formsOf(page: OpenPage, { of, store }: DraftPlace = {}): Unsent<Forms> {
  const known = records.get(page)
  if (known) return known
  const project = personal.get<{ projectId: string }>('defaultProject')?.projectId ?? ''
  const forms = unsentOf<Forms>(`${page.route}?${of ?? `${page.queryText} in ${project}`}`, store)
  records.set(page, forms)
  return forms
}

/** The forms have arrived. A text that stays is emptied by whoever sends it. */
export function forgetForms(forms: Unsent<Forms>) {
  const staying = Object.entries(forms.data ?? {}).filter(([, { stays }]) => stays)
  forms.data = staying.length ? Object.fromEntries(staying) : undefined
}

const followed = new WeakSet<OpenPage>()

/**
 * The forms were sent from a page that was left, and are open again. They go once it is known that they have arrived;
 * where nobody knows, the person says so.
 */
function followSent(page: OpenPage, forms: Unsent<Forms>) {
  if (followed.has(page) || isOnlyTyped(forms)) return
  followed.add(page)
  const reopen = () => redirect(`/${page.route}?${page.queryText}`)

  async function ask() {
    // What has turns of its own can be looked for before it is sent again.
    if (forms.state !== 'unknown' || forms.round !== undefined) return
    const { seenIn, seenAt } = forms
    const look = {
      name: '去查看',
      act() {
        const stop: () => void = page.on('show', () => (stop(), void ask()))
        push(seenAt!)
      },
    }
    const answers = [
      ...(seenAt ? [look] : []),
      { name: '没有成功，继续填写', act: () => (forms.state = 'typed') },
      {
        name: '已经成功，清空内容',
        act: () => ((forms.state = 'typed'), (forms.data = undefined), reopen()),
      },
    ]
    const choice = await actionSheet({
      title: `上次提交没有收到答复，请先${seenIn ? `到“${seenIn}”` : ''}查看`,
      actions: answers.map(({ name }) => ({ name })),
    })
    if (choice !== undefined) answers[choice]?.act()
  }
  void ask()

  watch(
    () => isSentElsewhere(forms, page),
    (isSent) => {
      if (isSent) return
      if (forms.data) void ask()
      else if (topPage() === page) reopen()
      else page.on('show', reopen)
    },
  )
}

/**
 * Keeps what belongs to an open page. `found` is what was there when the phone closed the app, or when the person left
 * without knowing whether it had arrived; `keep` takes what stands now, or nothing.
 */
export function useKept<T>(start: string, place: DraftPlace = {}) {
  const { part = '', stays, round } = place
  const page = usePage()
  const forms = formsOf(page, place)
  if (round !== undefined && forms.round !== round) {
    if (forms.state === 'unknown') Object.assign(forms, { data: undefined, state: 'typed' })
    forms.round = round
  }

  function keep(form: T | undefined) {
    const { [part]: _, ...others } = forms.data ?? {}
    if (form !== undefined) others[part] = { start, form, stays }
    const parts = Object.values(others)
    forms.words = parts.some((part) => !part.stays) ? page.bar.titleText : undefined
    // Whoever empties the form has seen what became of it. A new one has nothing to do with what was sent without it.
    if (forms.state === 'unknown' && !(forms.data && parts.length)) forms.state = 'typed'
    forms.data = parts.length ? others : undefined
  }

  const kept = forms.data?.[part]
  const found = kept?.start === start ? (JSON.parse(JSON.stringify(kept.form)) as T) : undefined
  if (found !== undefined) followSent(page, forms)
  // A page that is closed has no draft, unless it may have to be sent again; an app that is closed ends no page.
  const same = thisLogin()
  onScopeDispose(() => same() && !stays && isOnlyTyped(forms) && keep(undefined))
  return { found, keep }
}

/**
 * Keeps what somebody types for as long as the page is open. When the phone closes the app meanwhile (a call, the
 * camera, a reload), or a reply is lost and the person goes to look, the form opens as it was left.
 */
export function useTyped<T extends object>(form: T, place?: DraftPlace): T {
  const start = JSON.stringify(form)
  const { found, keep } = useKept<T>(start, place)
  if (found) keep(Object.assign(form, found))
  const follow = () =>
    watch(form, () => keep(JSON.stringify(form) === start ? undefined : form), { deep: true })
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
  const asks = () => isOnlyTyped(formsOf(page)) && isFilled()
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
