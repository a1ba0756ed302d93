import { offlineText } from '@/functions/modals'

/** Why a call to the plan server failed: the server's code and words, or the app's own. */
export class CallFailure extends Error {
  constructor(
    readonly code: number,
    readonly msg: string,
    readonly data: unknown = {},
    /** What happened to the request, where no answer came. */
    cause?: unknown,
  ) {
    super(msg, { cause })
  }
}

/** The app's own codes; what they say are no words for people. */
const own = { failed: -1, unheard: -1001 }

/** What the server says of a failed call. */
export const refusalOf = (failure: unknown): string | undefined =>
  failure instanceof CallFailure && !Object.values(own).includes(failure.code) ? failure.msg : undefined

/** The conversation is no more, or no longer the person's. */
export const isDialogGone = (failure: unknown) => failure instanceof CallFailure && failure.code === -4003

/** The phone has no network, or nobody waits for the answer any more. No message tells this one. */
export const unheard = (cause?: unknown) => new CallFailure(own.unheard, offlineText, {}, cause)

/** An id that names no record, or nobody is signed in. */
export const parameterError = () => new CallFailure(own.failed, 'Parameter error')
