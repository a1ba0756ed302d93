import { NoReply } from './failure'

export interface HttpRequest {
  url: string
  method?: string
  headers?: Record<string, string>
  /** The query of a GET. Else the body: JSON, or a form where the `Content-Type` says so. */
  data?: unknown
  /** In milliseconds, until the whole reply is there. */
  timeout?: number
  signal?: AbortSignal
}

export interface HttpReply {
  status: number
  /** The value of a JSON reply, the text of any other. */
  body: unknown
}

const textOf = (value: unknown) =>
  typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value)

function formOf(data: unknown): string {
  if (typeof data !== 'object' || data === null) return textOf(data)
  const fields = Object.entries(data).filter(([, value]) => value !== undefined && value !== null)
  return new URLSearchParams(fields.map(([key, value]) => [key, textOf(value)])).toString()
}

/** What goes out for a request: its full address and what `fetch` takes. */
export function outgoing({ url, method = 'GET', headers = {}, data }: HttpRequest): [string, RequestInit] {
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

function read(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** Sends a request and hands over the reply, whatever its status. Rejects with `NoReply` when none comes. */
export async function http(request: HttpRequest): Promise<HttpReply> {
  const { timeout = 60_000, signal } = request
  const [url, init] = outgoing(request)
  const stop = new AbortController()
  const abort = () => stop.abort()
  let late = false
  const timer = setTimeout(() => {
    late = true
    abort()
  }, timeout)
  if (signal?.aborted) abort()
  signal?.addEventListener('abort', abort)
  try {
    const reply = await fetch(url, { ...init, signal: stop.signal })
    return { status: reply.status, body: read(await reply.text()) }
  } catch {
    throw new NoReply(late ? 'timeout' : signal?.aborted ? 'aborted' : 'unreachable')
  } finally {
    clearTimeout(timer)
    signal?.removeEventListener('abort', abort)
  }
}
