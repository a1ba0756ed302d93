import { isJson } from '@/functions/values'
import { date2string } from '@/functions/times'
import { http, isCalledOff, NoReply, online } from '@/platform/network'
import { token } from '@/session'
import { planURL } from '@/settings'
import { signInFirst } from '@/utils/request'
import { server } from '../api/request'
import { moment } from '../records'
import { callHeaders } from './access'
import { hearTime } from './clock'
import { era, pause } from './era'
import { CallFailure } from './failure'
import { date } from './latest'
import { hiddenSpinner, showSpinner } from './spinner'

export interface CallRequest {
  /** The path on the plan server. */
  url: string
  data?: unknown
  /** It changes nothing at the server: a lost one has done nothing, and may be sent again. */
  reads?: boolean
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
  const { url, data, reads, timeout = 30_000, requestId = '' } = request
  const cancel = new AbortController()
  const stop = () => cancel.abort()
  const asked = era()
  if (reads) asked.addEventListener('abort', stop)
  const group = cancels.get(requestId) ?? new Set()
  if (requestId) cancels.set(requestId, group.add(cancel))
  try {
    const { body, date } = await http({
      url: planURL + url,
      method: 'POST',
      headers: callHeaders(),
      data: date2string(data),
      reads,
      timeout,
      signal: cancel.signal,
    })
    hearTime(date)
    return body
  } catch (failure) {
    if (!(failure instanceof NoReply) || isCalledOff(failure)) throw failure
    // What may have reached the server is not sent a second time.
    if (online.value || !mayRepeat || failure.mayBeDone) throw failure
    if (!(await pause(1000)) || cancel.signal.aborted) throw new NoReply('aborted')
  } finally {
    asked.removeEventListener('abort', stop)
    group.delete(cancel)
    if (!group.size) cancels.delete(requestId)
  }
  return exchange(request, false)
}

/**
 * Asks the plan server. A refusal is a `CallFailure`; what its code says of the login, the person or a record that
 * is gone has been dealt with by then.
 */
export async function call<T = unknown>(request: CallRequest): Promise<CallResult<T>> {
  const asked = era()
  const then = moment()
  const login = token()
  const { spinner } = request
  if (spinner) showSpinner(spinner === true ? 0 : spinner)
  const body = await exchange(request, true).finally(() => spinner && hiddenSpinner())

  if (asked.aborted) throw new NoReply('aborted')
  if (!isJson(body)) throw new CallFailure(-1, 'Return error')
  const { code, data } = body as { code: number; data: T }
  const msg = typeof body.msg === 'string' ? body.msg : ''
  if (code === 200) {
    date(data, then)
    return { data, msg }
  }

  const isGuest = !login && code === 401
  const failure = new CallFailure(code, isGuest ? signInFirst : msg || 'Unknown error', data)
  // A late answer to an earlier login says nothing about this one.
  if (login !== token()) throw new NoReply('aborted')
  if (await remedies.get(code)?.(failure, request)) return call(request)
  throw failure
}
server.call = call
