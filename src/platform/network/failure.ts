const sentences = {
  unreachable: '无法连接到服务器，请检查网络',
  timeout: '网络太慢，请求超时，请稍后再试',
  busy: '服务器暂时无法处理，请稍后再试',
  aborted: '已取消',
}

/**
 * No server said anything: no network, too slow, a gateway alone, or called off. All other failures are refusals, in
 * the words of the server that refused.
 */
export class NoReply extends Error {
  readonly errMsg: string

  constructor(
    readonly reason: keyof typeof sentences,
    /** A write has left the phone, and nobody knows whether it was done. Never so for what only reads. */
    readonly mayBeDone = false,
    detail = '',
  ) {
    super(sentences[reason] + detail)
    this.errMsg = this.message
  }
}

/** Says it where code of the app itself did not come: of that, the browser tells no more. */
export const noNetwork = sentences.unreachable

/** What somebody called off, or has been told about already: in these words, for whoever has left meanwhile. */
export class CalledOff extends Error {}

/** A write got no answer. People are told to look, so whatever they see by then must be what the server has. */
export const isLost = (failure: unknown) => failure instanceof NoReply && failure.mayBeDone

/** Nobody waits for the answer any more, so nobody has to be told. */
export const isCalledOff = (failure: unknown) =>
  failure instanceof CalledOff || (failure instanceof NoReply && failure.reason === 'aborted')
