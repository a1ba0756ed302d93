import { reasonOf } from '@/platform/feedback'
import { NoReply, stream } from '@/platform/network'
import { loginTurn, token } from '@/session'
import { aiUrl } from '@/settings'
import { heedLogin, type ApiResult } from '@/utils/request'
import { eventReader, type AiStreamEvent } from './answer'

export interface AiStreamRequest {
  conversation_id: string
  roleId: string
  projectId: string | number
  /** The answer that is written again, or goes on. */
  messageId: string | number
  imgUrls?: readonly string[]
  query?: string
}

/** The server may think for so long before it begins to answer. */
const patience = 120_000

/** What a server says that refuses in place of streaming. */
function refusalIn(text: string): Partial<ApiResult> {
  try {
    return (JSON.parse(text) ?? {}) as Partial<ApiResult>
  } catch {
    return {}
  }
}

/**
 * Asks the assistant and hands over the answer event by event, until it has ended. Nobody but `signal` and the end of
 * the login stops it: the server may write only while somebody reads.
 */
export async function askAssistant(
  question: AiStreamRequest,
  onEvent: (event: AiStreamEvent) => void,
  signal: AbortSignal,
): Promise<void> {
  const stop = new AbortController()
  const abort = () => stop.abort()
  signal.addEventListener('abort', abort)
  const forget = loginTurn.on(abort)
  let isAnswered = false
  const read = eventReader((event) => {
    isAnswered = true
    if (!stop.signal.aborted) onEvent(event)
  })
  let rest = ''
  try {
    const status = await stream(
      {
        url: `${aiUrl}/api/ai/project/message/streaming`,
        method: 'POST',
        headers: { token: token(), 'Content-Type': 'application/json' },
        data: question,
        timeout: patience,
        signal: stop.signal,
      },
      (text) => (rest = read(text)),
    )
    if (status < 200 || status > 299) throw `请求失败: ${status}`
    if (isAnswered) return
    const { code, msg } = refusalIn(rest)
    heedLogin(code)
    throw msg || '网络请求失败'
  } catch (failure) {
    throw failure instanceof NoReply && failure.reason === 'timeout' ? '请求超时' : failure
  } finally {
    signal.removeEventListener('abort', abort)
    forget()
  }
}

export const failureText = (failure: unknown) => `请求失败 ${reasonOf(failure, '网络请求失败')}`
