import { hasInjectionContext, shallowReactive, shallowRef } from 'vue'
import { whyOf } from '@/functions/modals'
import { isAsking, modal, toast } from '@/platform/feedback'
import { goesOn } from '@/platform/leaving'
import { isCalledOff, NoReply, writing } from '@/platform/network'
import { isInPage, push, refreshPages, usePage, type OpenPage } from '@/platform/pages'
import { isSentElsewhere, thisLogin, type Unsent } from '@/session'
import { forgetForms, formsIn, formsOf, type Forms } from './draft'

/** "nothing": it never left the phone. "unknown": the reply was lost. */
type Outcome = 'done' | 'refused' | 'nothing' | 'unknown'

export interface Submit<A extends unknown[]> {
  /** For the button's `loading`. */
  readonly busy: boolean
  /** What a sheet sends, in place of the page's forms. */
  sheet?: Unsent<unknown>
  /** The sheet was closed meanwhile. */
  isLeft?: boolean
  /** Tells whether it was done. A call while another runs does nothing. */
  run(...args: A): Promise<boolean>
}

interface Kind {
  /** Where the person sees whether it was done, such as "我的项目". They are sent there when the reply is lost. */
  seenIn?: string
  /** Its path, where nothing else leads there. */
  seenAt?: string
  /** Done twice it does no more than once, so it can just be tried again. */
  harmless?: boolean
  /** Finds out whether the last one, whose reply was lost, was done all the same. Then it isn't sent again. */
  isDone?: () => Promise<boolean>
}

function outcomeOf(failure: unknown): Outcome {
  if (failure === undefined) return 'nothing'
  if (!(failure instanceof NoReply)) return 'refused'
  return failure.mayBeDone ? 'unknown' : 'nothing'
}

/** Tells why something failed. `isKept`: the person has left, and what they filled in waits for them. */
async function tell(failure: unknown, outcome: Outcome, { seenIn, seenAt, harmless }: Kind, isKept: boolean) {
  // The person called it off, or has been told why.
  if (failure === undefined || isCalledOff(failure)) return
  const reason = whyOf(failure)
  if (outcome === 'unknown' && !harmless) {
    const { confirmed } = await modal({
      title: '没有收到答复',
      content: `网络不稳定，操作可能已经成功。请先${seenIn ? `到“${seenIn}”` : ''}查看，没有成功再重试。`,
      cancelText: '知道了',
      confirmText: seenAt ? '去查看' : '知道了',
      showCancel: !!seenAt,
    })
    // Wherever they look, they find what the server has now.
    refreshPages('正在刷新...')
    if (confirmed && seenAt) push(seenAt)
  } else if (isKept) {
    await modal({
      title: '没有提交成功',
      content: `${reason}\n内容还在，重新打开就能提交。`,
      confirmText: '知道了',
      showCancel: false,
    })
  } else toast(reason)
}

/**
 * Notes in the record of what was written how far it has come. Whoever leaves the page meanwhile is told that it goes on.
 */
function follow(
  record: Unsent<unknown>,
  by: unknown,
  page: OpenPage | undefined,
  { seenIn = '', seenAt, harmless }: Kind,
) {
  const before = record.state
  const own = { by }
  const same = thisLogin()
  let [wrote, ended, closed, left] = [false, false, false, false]
  // What may be done twice is perhaps only a look at something, while the form itself is on its way.
  if (!harmless) Object.assign(record, { seenIn, seenAt, sender: own })
  else record.sender ??= own
  // Whoever only looks at something, or is still asked "are you sure", has sent nothing.
  const release = writing.on(() => {
    if (isAsking()) return
    wrote = true
    if (!harmless) record.state = 'sending'
  })
  const stop = page?.on('unload', () => {
    closed = true
    // A page that closes itself ends right after it; one that is left goes on.
    setTimeout(() => {
      left = !ended && same()
      if (left && (wrote || record.data)) toast(goesOn)
    })
  })

  return {
    /** A write was lost, or a look at something after it: then the write may be done all the same. */
    outcomeOf: (failure: unknown) => (wrote && failure instanceof NoReply ? 'unknown' : outcomeOf(failure)),
    /** `isLast`: what was written is of no more use, though its page is still open. */
    end(outcome: Outcome, isLast = false) {
      ended = true
      release()
      stop?.()
      if (outcome === 'done') {
        // Whoever left a form while it only looked at something has it still to send.
        if (by !== page) record.data = undefined
        else if (isLast || (closed && (wrote || !left))) forgetForms(record as Unsent<Forms>)
      }
      if (outcome === 'done' && left) refreshPages()
      if (record.sender !== own) return
      record.sender = undefined
      if (outcome === 'unknown' && !harmless) record.state = 'unknown'
      else record.state = wrote && !harmless && outcome !== 'nothing' ? 'typed' : before
    },
    /** What was filled in waits for somebody who has left. */
    waits: () => left && !!record.data,
  }
}

/**
 * Something that must not happen twice: saving, sending, deleting. A refusal is shown in the server's words. What
 * follows a success (a notice, the way back) belongs inside; what waits for the person is a function that `act`
 * answers with, as what was written is done with by then.
 */
export function useSubmit<A extends unknown[]>(act: (...args: A) => unknown, kind: Kind = {}): Submit<A> {
  const page = hasInjectionContext() && isInPage() ? usePage() : undefined
  const runs = shallowRef(false)
  const here = () => (submit.sheet ? submit : page)
  const present = () => submit.sheet ?? (page && formsIn(page))

  const submit: Submit<A> = shallowReactive({
    get busy() {
      const record = present()
      return runs.value || (!kind.harmless && !!record && isSentElsewhere(record, here()))
    },
    async run(...args) {
      if (submit.busy) return false
      runs.value = true
      const record = submit.sheet ?? (page && formsOf(page))
      const isUnsure = record?.state === 'unknown'
      const way = record && follow(record, here(), page, kind)
      try {
        if (isUnsure && (await kind.isDone?.())) {
          way?.end('done', true)
          toast('上次已经提交成功')
          refreshPages()
          return true
        }
        const next = await act(...args)
        const asks = typeof next === 'function'
        way?.end('done', asks)
        if (asks) await next()
        return true
      } catch (failure) {
        const outcome = (way?.outcomeOf ?? outcomeOf)(failure)
        way?.end(outcome)
        void tell(failure, outcome, kind, !!way?.waits() || !!submit.isLeft)
        return false
      } finally {
        runs.value = false
      }
    },
  })
  return submit
}
