const sentences = {
  unreachable: '无法连接到服务器，请检查网络',
  timeout: '网络太慢，请求超时，请稍后再试',
  aborted: '已取消',
}

/** No reply came: no network, too slow, or called off. Callers know it by its `errMsg`. */
export class NoReply extends Error {
  readonly errMsg: string

  constructor(readonly reason: keyof typeof sentences) {
    super(sentences[reason])
    this.errMsg = this.message
  }
}
