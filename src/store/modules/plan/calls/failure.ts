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

/** What the server says of a failed call. The app's own codes are below 0, and no words for people. */
export const refusalOf = (failure: unknown): string | undefined =>
  failure instanceof CallFailure && failure.code > 0 ? failure.msg : undefined

/** The phone has no network, or nobody waits for the answer any more. No message tells this one. */
export const unheard = (cause?: unknown) => new CallFailure(-1001, offlineText, {}, cause)

/** An id that names no record, or nobody is signed in. */
export const parameterError = () => new CallFailure(-1, 'Parameter error')
