/** Why the plan server refused a call: its code and words, or the app's own. */
export class CallFailure extends Error {
  constructor(
    readonly code: number,
    readonly msg: string,
    readonly data: unknown = {},
  ) {
    super(msg)
  }
}

/** The app's own code; what it says are no words for people. */
const own = -1

/** What the server says of a failed call. */
export const refusalOf = (failure: unknown): string | undefined =>
  failure instanceof CallFailure && failure.code !== own ? failure.msg : undefined

/** The conversation is no more, or no longer the person's. */
export const isDialogGone = (failure: unknown) => failure instanceof CallFailure && failure.code === -4003

/** An id that names no record, or nobody is signed in. */
export const parameterError = () => new CallFailure(own, 'Parameter error')
