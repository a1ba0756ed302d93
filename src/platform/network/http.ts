import { NoReply } from './failure'
import { online } from './online'
import { readBody } from './read'

export interface HttpRequest {
  url: string
  method?: string
  headers?: Record<string, string>
  /** The query of a GET. Else the body: JSON, or a form where the `Content-Type` says so. */
  data?: unknown
  /** It changes nothing at the server, so it may be sent again. */
  reads?: boolean
  /** In milliseconds. */
  timeout?: number
  signal?: AbortSignal
}

export interface HttpReply {
  status: number
  /** The value of a JSON reply, the text of any other. */
  body: unknown
  /** When the server answered, by its own clock in milliseconds; a foreign one may keep it to itself. */
  date?: number
}

const textOf = (value: unknown) =>
  typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value)

function formOf(data: unknown): string {
  if (typeof data !== 'object' || data === null) return textOf(data)
  const fields = Object.entries(data).filter(([, value]) => value !== undefined && value !== null)
  return new URLSearchParams(fields.map(([key, value]) => [key, textOf(value)])).toString()
}

/** The full address of a request and what `fetch` takes for it. */
function outgoing({ url, method = 'GET', headers = {}, data }: HttpRequest): [string, RequestInit] {
  const verb = method.toUpperCase()
  if (data === undefined) return [url, { method: verb, headers }]
  if (verb === 'GET') {
    const query = formOf(data)
    return [query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url, { method: verb, headers }]
  }
  const sent = new Headers(headers)
  if (!sent.has('Content-Type')) sent.set('Content-Type', 'application/json')
  const form = sent.get('Content-Type')!.includes('application/x-www-form-urlencoded')
  return [url, { method: verb, headers: sent, body: form ? formOf(data) : JSON.stringify(data) }]
}

/**
 * Sends a request and lets `read` take the reply. Rejects with `NoReply` when none comes in time, or when it
 * breaks off; `arrived` ends the wait.
 */
export async function exchange<T>(
  request: HttpRequest,
  read: (reply: Response, arrived: () => void) => Promise<T>,
): Promise<T> {
  const { timeout = 60_000, signal, reads } = request
  // What can't be written down has never left, and is a fault of the app.
  const [url, init] = outgoing(request)
  // Without a network, nothing leaves the phone.
  const mayArrive = !reads && online.value
  const stop = new AbortController()
  const abort = () => stop.abort()
  let late = false
  const timer = setTimeout(() => {
    late = true
    abort()
  }, timeout)
  const arrived = () => clearTimeout(timer)
  if (signal?.aborted) abort()
  signal?.addEventListener('abort', abort)
  try {
    // A browser would follow a redirect with all headers, and so carry the login to whatever server it names. Live
    // pictures come without any, and their servers hand viewers on to each other.
    const redirect = request.headers ? 'error' : 'follow'
    return await read(await fetch(url, { ...init, redirect, signal: stop.signal }), arrived)
  } catch {
    if (signal?.aborted && !late) throw new NoReply('aborted')
    throw new NoReply(late ? 'timeout' : 'unreachable', mayArrive)
  } finally {
    arrived()
    signal?.removeEventListener('abort', abort)
  }
}

const replyTo = (request: HttpRequest): Promise<HttpReply> =>
  exchange(request, async (reply) => ({
    status: reply.status,
    date: Date.parse(reply.headers.get('Date') ?? '') || undefined,
    body: readBody(await reply.text()),
  }))

/** Sends a request and hands over the reply, whatever its status. */
export async function http(request: HttpRequest): Promise<HttpReply> {
  const reply = await replyTo(request).catch((failure: NoReply) => {
    // A connection dies when the phone changes its network. A question is asked once more, over a new one.
    const again = request.reads && failure.reason === 'unreachable' && online.value
    if (!again) throw failure
    return replyTo(request)
  })
  // A gateway waited in vain for its server, which may have done its work all the same.
  if (reply.status === 504) throw new NoReply('timeout', !request.reads)
  if (reply.status === 502) throw new NoReply('busy', !request.reads, '（502）')
  return reply
}
