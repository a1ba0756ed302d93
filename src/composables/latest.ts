import { onMounted, onScopeDispose, shallowReactive, watch, type WatchSource } from 'vue'
import { whyOf } from '@/functions/modals'
import { toast } from '@/platform/feedback'
import { online } from '@/platform/network'
import { signInFirst, type ApiResult } from '@/utils/request'

/**
 * Only the latest run counts: what it gives begins one, and returns a test whether that still is the latest. Runs for
 * different subjects don't end each other. With its component all end.
 */
export function latestOnly(): (subject?: object) => () => boolean {
  const onlyOne = {}
  let runs = new WeakMap<object, symbol>()
  onScopeDispose(() => (runs = new WeakMap()), true)
  return (subject = onlyOne) => {
    const own = Symbol()
    runs.set(subject, own)
    return () => runs.get(subject) === own
  }
}

/** What a call depends on: a ref, a getter, a list of them, or a reactive record with all of its fields. */
export type Sources = WatchSource<unknown> | readonly WatchSource<unknown>[] | object

/** What a call answers with: a server's reply stands for its `data`. */
export type Answer<R> = R extends ApiResult<infer D> ? D : R

export interface Latest<T> {
  /** None while the first answer, or the answer to a new choice, is on its way. */
  value: T | undefined
  loading: boolean
  /** Why the latest call failed. */
  failure: string | undefined
  /** Asks again; the old answer stays until the new one is there. */
  reload(): Promise<void>
}

/** Says why what stands isn't the latest. Whoever has just lost their login reads that already. */
export const tellWhyOld = (reason: string) => reason === signInFirst || toast(reason)

/** A choice takes what is there already, or what `useLatest` asks for. */
export const asLatest = <T>(source: T | Latest<T>): Latest<T> =>
  typeof source === 'object' && source && 'reload' in source
    ? source
    : { value: source, loading: false, failure: undefined, reload: async () => {} }

/** A server may leave out `data` when there is none. */
const isReply = (reply: unknown): reply is ApiResult =>
  typeof reply === 'object' && reply !== null && 'code' in reply && ('data' in reply || 'msg' in reply)

/**
 * Asks when the component appears, and anew whenever a choice (`of`) changes. Only the answer to the latest
 * choice counts. What failed comes once the network is back. `<Loaded :from="…">` shows it.
 */
export function useLatest<R>(
  call: () => Promise<R> | R,
  of?: Sources,
  { quiet = false } = {},
): Latest<Answer<R>> {
  const begin = latestOnly()
  const latest: Latest<Answer<R>> = shallowReactive({
    value: undefined,
    loading: true,
    failure: undefined,
    async reload() {
      const isLatest = begin()
      latest.loading = true
      latest.failure = undefined
      try {
        const reply = await call()
        if (isLatest()) latest.value = (isReply(reply) ? reply.data : reply) as Answer<R>
      } catch (failure) {
        if (!isLatest()) return
        latest.failure = whyOf(failure)
        // What stands hides the failure.
        if (latest.value !== undefined && !quiet) tellWhyOld(latest.failure)
      } finally {
        if (isLatest()) latest.loading = false
      }
    },
  })
  onMounted(() => {
    void latest.reload()
    // What the page chose while it opened is in the first call.
    if (!of) return
    watch(of, () => {
      latest.value = undefined
      void latest.reload()
    })
  })
  // Nobody wants to tap each section of a page after a dead spot.
  watch(online, (now) => now && latest.failure !== undefined && latest.reload())
  return latest
}
