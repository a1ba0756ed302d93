import { hasInjectionContext, shallowReactive } from 'vue'
import { behind, offlineText } from '@/functions/modals'
import { modal, reasonOf, toast } from '@/platform/feedback'
import { NoReply, online } from '@/platform/network'
import { isInPage, markBelow, usePage } from '@/platform/pages'

export interface Submit<A extends unknown[]> {
  /** For the button's `loading`. */
  busy: boolean
  /** Tells whether it was done. A call while another runs does nothing. */
  run(...args: A): Promise<boolean>
}

interface Kind {
  /** Where the person sees whether it was done, such as "我的项目". They are sent there when the reply is lost. */
  seenIn?: string
  /** Done twice it does no more than once, so it can just be tried again. */
  harmless?: boolean
}

/**
 * Something that must not happen twice: saving, sending, deleting. A refusal is shown in the server's words.
 * What follows a success (a notice, the way back) belongs inside.
 */
export function useSubmit<A extends unknown[]>(
  act: (...args: A) => unknown,
  { seenIn, harmless = false }: Kind = {},
): Submit<A> {
  const page = hasInjectionContext() && isInPage() ? usePage() : undefined

  function explain(refused: unknown, wasOnline: boolean) {
    const failure = behind(refused)
    const reason = reasonOf(failure)
    // The person called it off, or has been told why.
    if (refused === undefined || reason === offlineText) return
    // Without a network, nothing has left the phone.
    const lost = failure instanceof NoReply && failure.reason !== 'aborted' && wasOnline
    if (!lost || harmless) return toast(reason)
    // It is mostly the list below that shows whether it was done.
    if (page) markBelow(page)
    const place = seenIn ? `到“${seenIn}”` : ''
    void modal({
      title: '没有收到答复',
      content: `网络不稳定，操作可能已经成功。请先${place}查看，没有成功再重试。`,
      confirmText: '知道了',
      showCancel: false,
    })
  }

  const submit: Submit<A> = shallowReactive({
    busy: false,
    async run(...args) {
      if (submit.busy) return false
      submit.busy = true
      const wasOnline = online.value
      try {
        await act(...args)
        return true
      } catch (failure) {
        explain(failure, wasOnline)
        return false
      } finally {
        submit.busy = false
      }
    },
  })
  return submit
}
