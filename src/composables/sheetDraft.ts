import { computed, onScopeDispose, shallowRef, watch } from 'vue'
import { changesOver } from '@/functions/lists'
import { cloneJSON, isSame } from '@/functions/values'
import { toast } from '@/platform/feedback'
import { stillSent } from '@/platform/leaving'
import { isOnlyTyped, thisLogin, unsentOf } from '@/session'
import { changesIn } from './draft'

interface Sheet<T> {
  /** What it is about; app-wide. */
  name: string
  form: () => T
  /** What the server has, where that has to load first or may change meanwhile. The form takes it over. */
  start?: () => T | undefined
  /** Lays what was changed here since `before` over what the server has `now`, where there are lists in it. */
  lay?: (mine: T, before: T, now: T) => T
}

/**
 * What is filled in in a sheet over a page. Whoever leaves that while it is being saved, or after the reply was lost,
 * finds it there again, until the server has taken it; so does whoever had the app closed by the phone. What colleagues
 * change meanwhile stays. Answers with the letter to send, and whether something would be lost with the sheet; `toSend` is
 * for a server that takes the record whole.
 */
export function useSheetDraft<T extends object>({ name, form, start, lay = changesOver }: Sheet<T>) {
  // Only the fields that were changed: somebody else may change the others meanwhile.
  const left = unsentOf<Partial<T>>(`sheet ${name}`)
  // Whoever opens it again sees what the server has, and what they had changed.
  if (left.state === 'unknown' && !left.isOnItsWay) left.state = 'typed'
  /** What the server had when the form took it over last. What differs from it was changed here. */
  const known = shallowRef<T>()
  const changes = computed(() => known.value && changesIn(form(), known.value))
  let sent: T | undefined

  function takeOver(news: T) {
    const now = cloneJSON(news)
    const before = known.value ?? ((left.before ?? now) as T)
    const mine = known.value ? form() : { ...before, ...left.data }
    // What went out may have arrived though no reply came. Then it is no colleague's, and can be taken back.
    const tried = sent && lay(sent, before, now)
    Object.assign(form(), lay(mine, sent && isSame(tried, now) ? sent : before, now))
    sent = tried
    known.value = now
  }
  function toSend(now: T): T {
    takeOver(now)
    return (sent = cloneJSON(form()))
  }

  const first = cloneJSON(form())
  watch(start ?? (() => first), (now) => now && takeOver(now), { immediate: true, flush: 'sync' })
  if (left.isOnItsWay) {
    // It was sent from a sheet that was left.
    toast(stillSent)
    const stop = watch(
      () => left.isOnItsWay,
      () => {
        stop()
        if (left.data || !known.value) return
        // The server has a record as it was sent; anything else can be done anew.
        if (start) known.value = { ...known.value, ...(left.sent as Partial<T>) }
        else Object.assign(form(), known.value)
      },
    )
  }
  const keep = () => known.value && Object.assign(left, { before: known.value, data: changes.value })
  // The phone may close the app without another word. Whoever was told what is missing goes on with it.
  watch([changes, () => left.isOnItsWay], keep)
  const same = thisLogin()
  onScopeDispose(() => {
    if (!same()) return
    if (!isOnlyTyped(left)) keep()
    else if (known.value) left.data = undefined
  })
  return { letter: left, isFilled: computed(() => !!changes.value && left.state !== 'unknown'), toSend }
}
