import { shallowReactive } from 'vue'
import { reasonOf, toast } from '@/platform/feedback'

export interface Submit<A extends unknown[]> {
  /** For the button's `loading`. */
  busy: boolean
  /** Tells whether it was done. A call while another runs does nothing. */
  run(...args: A): Promise<boolean>
}

/**
 * Something that must not happen twice: saving, sending, deleting. A refusal is shown in the server's words.
 * What follows a success (a notice, the way back) belongs inside.
 */
export function useSubmit<A extends unknown[]>(act: (...args: A) => unknown): Submit<A> {
  const submit: Submit<A> = shallowReactive({
    busy: false,
    async run(...args) {
      if (submit.busy) return false
      submit.busy = true
      try {
        await act(...args)
        return true
      } catch (failure) {
        toast(reasonOf(failure))
        return false
      } finally {
        submit.busy = false
      }
    },
  })
  return submit
}
