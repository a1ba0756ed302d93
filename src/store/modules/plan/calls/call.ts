import { isJson } from '@/functions/values'
import { date2string } from '@/functions/times'
import { http, NoReply, online } from '@/platform/network'
import { token } from '@/session'
import { planURL } from '@/settings'
import { signInFirst } from '@/utils/request'
import { callHeaders } from './access'
import { hearTime } from './clock'
import { era, pause } from './era'
import { CallFailure, unheard } from './failure'
import { hiddenSpinner, showSpinner } from './spinner'

export interface CallRequest {
  /** The path on the plan server. */
  url: string
  data?: unknown
  /** The call only reads, so a lost connection may repeat it. */
  harmless?: boolean
  /** By this `callCancel` finds it. */
  requestId?: string
  /** In milliseconds. */
  timeout?: number
  /** Shows that the app is busy: at once, or after so many milliseconds. */
  spinner?: boolean | number
  /** False where a missing nickname or phone number is the caller's business. */
  checkNick?: boolean
  checkTel?: boolean
  /** A lost login is the caller's business. */
  skipAuthError?: boolean
}

export interface CallResult<T> {
  data: T
  msg: string
}

/** Sets right what a code of the server says; answers whether the call has a chance now. */
type Remedy = (failure: CallFailure, request: CallRequest) => boolean | Promise<boolean>

const remedies = new Map<number, Remedy>()

export const onCode = (codes: readonly number[], remedy: Remedy) =>
  codes.forEach((code) => remedies.set(code, remedy))

const cancels = new Map<string, Set<AbortController>>()

/** Calls off what runs under this name; rejects when nothing does. */
export async function callCancel(requestId: string): Promise<void> {
  const running = cancels.get(requestId)
  if (!running?.size) throw new CallFailure(-1, 'Parameter error')
  running.forEach((call) => call.abort())
}

async function exchange(request: CallRequest, mayRepeat: boolean): Promise<unknown> {
  const { url, data, timeout = 30_000, requestId = '' } = request
  const cancel = new AbortController()
  const stop = () => cancel.abort()
  const asked = era()
  if (request.harmless) asked.addEventListener('abort', stop)
  const group = cancels.get(requestId) ?? new Set()
  if (requestId) cancels.set(requestId, group.add(cancel))
  const wasOnline = online.value
  try {
    const { body, date } = await http({
      url: planURL + url,
      method: 'POST',
      headers: callHeaders(),
      data: date2string(data),
      timeout,
      signal: cancel.signal,
    })
    hearTime(date)
    return body
  } catch (failure) {
    if (!(failure instanceof NoReply)) throw failure
    if (cancel.signal.aborted) throw unheard()
    if (online.value) throw new CallFailure(-1, 'System error', {}, failure)
    // What may have reached the server is not sent a second time.
    const repeat = mayRepeat && (request.harmless || !wasOnline)
    if (!repeat || !(await pause(1000)) || cancel.signal.aborted) throw unheard(failure)
  } finally {
    asked.removeEventListener('abort', stop)
    group.delete(cancel)
    if (!group.size) cancels.delete(requestId)
  }
  return exchange(request, false)
}

/**
 * Asks the plan server. Rejects with a `CallFailure`; what its code says of the login, the person or a record that
 * is gone has been dealt with by then.
 */
export async function call<T = unknown>(request: CallRequest): Promise<CallResult<T>> {
  const asked = era()
  const login = token()
  const { spinner } = request
  if (spinner) showSpinner(spinner === true ? 0 : spinner)
  const body = await exchange(request, true).finally(() => spinner && hiddenSpinner())

  if (asked.aborted) throw unheard()
  if (!isJson(body)) throw new CallFailure(-1, 'Return error')
  const { code, data } = body as { code: number; data: T }
  const msg = typeof body.msg === 'string' ? body.msg : ''
  if (code === 200) return { data, msg }

  const isGuest = !login && code === 401
  const failure = new CallFailure(code, isGuest ? signInFirst : msg || 'Unknown error', data)
  // A late answer to an earlier login says nothing about this one.
  if (login !== token()) throw unheard()
  if (await remedies.get(code)?.(failure, request)) return call(request)
  throw failure
}
