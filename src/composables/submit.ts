import { hasInjectionContext, shallowReactive } from 'vue'
import { whyOf } from '@/functions/modals'
import { modal, toast } from '@/platform/feedback'
import { isCalledOff, NoReply } from '@/platform/network'
import { isInPage, push, refreshPages, usePage } from '@/platform/pages'
import { sendFrom, type Outcome } from './outgoing'

export interface Submit<A extends unknown[]> {
  /** For the button's `loading`. */
  busy: boolean
  /** How the last one ended. */
  outcome?: Outcome
  /** What it sends was left, and waits for whoever comes back: hears how it ends. */
  whenLeft?: (outcome: Outcome) => unknown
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
 * Something that must not happen twice: saving, sending, deleting. A refusal is shown in the server's words.
 * What follows a success (a notice, the way back) belongs inside.
 */
export function useSubmit<A extends unknown[]>(act: (...args: A) => unknown, kind: Kind = {}): Submit<A> {
  const page = hasInjectionContext() && isInPage() ? usePage() : undefined

  const submit: Submit<A> = shallowReactive({
    busy: false,
    async run(...args) {
      if (submit.busy) return false
      submit.busy = true
      const settle = page && sendFrom(page, kind.harmless ? undefined : (kind.seenIn ?? ''))
      /** Answers whether what was filled in waits for somebody who has left. */
      const end = (outcome: Outcome) => {
        submit.outcome = outcome
        submit.whenLeft?.(outcome)
        return !!settle?.(outcome) || !!submit.whenLeft
      }
      try {
        await act(...args)
        end('done')
        return true
      } catch (failure) {
        const outcome = outcomeOf(failure)
        void tell(failure, outcome, kind, end(outcome))
        return false
      } finally {
        submit.busy = false
      }
    },
  })
  return submit
}
