import { Readable } from 'node:stream'
import type { WebSocket } from 'ws'
import type { Person } from './site/people.ts'

/** A file that came with a multipart upload. */
export interface Upload {
  field: string
  name: string
  type: string
  bytes: Buffer
}

/** A request, as an answer sees it. */
export interface Ask {
  /** Who is signed in. Reading it refuses the request of somebody who isn't. */
  readonly me: Person
  /** Who is signed in, if anyone. */
  readonly guest: Person | undefined
  params: Record<string, string>
  query: Record<string, string>
  /** The JSON body; also the fields of a form or an upload. */
  body: Record<string, unknown>
  /** The body as it came, where a call sends a list or a bare id. */
  sent: unknown
  files: readonly Upload[]
  header: (name: string) => string
  /** Where this request reached the site, for addresses that the answer gives out. */
  origin: string
}

/** Gives the `data` of the reply; `whole()` gives all of it. */
export type Answer = (ask: Ask) => unknown

/**
 * What a call of the app reads from its answer. An answer that says so is checked by the compiler:
 * `({ me }): ReplyTo<typeof follow> => …`.
 */
export type ReplyTo<Call extends (...asked: never[]) => Promise<{ data: unknown }>> = Awaited<
  ReturnType<Call>
>['data']

/** A table of calls and their answers, each key a method and a path: `POST /app-api/company/info/:id`. */
export const answers = (table: Record<string, Answer>) => table

/** Talks over a websocket that has just opened. */
export type Channel = (socket: WebSocket, ask: Ask) => void

/** A table of websockets by their path. An answers file exports it as `channels`. */
export const channels = (table: Record<string, Channel>) => table

export class Refusal extends Error {
  constructor(
    readonly code: number,
    message: string,
    readonly data?: unknown,
  ) {
    super(message)
  }
}

/** Ends an answer with the server's failure text. */
export function refuse(message: string, code = 500, data?: unknown): never {
  throw new Refusal(code, message, data)
}

export class Whole {
  constructor(readonly body: unknown) {}
}

/** A reply that is not the usual envelope, such as a success that carries its own `msg`. */
export const whole = (body: unknown) => new Whole(body)

export class SentFile {
  constructor(
    readonly type: string,
    readonly content: Buffer | string | Readable,
    readonly headers: Record<string, string> = {},
  ) {}
}

/** A file in place of JSON. */
export const file = (...parts: ConstructorParameters<typeof SentFile>) => new SentFile(...parts)

export interface StreamedEvent {
  id?: string | number
  event?: string
  data: string
}

const written = ({ id, event, data }: StreamedEvent) =>
  [
    id === undefined ? '' : `id: ${id}\n`,
    event ? `event: ${event}\n` : '',
    ...data.split('\n').map((line) => `data: ${line}\n`),
    '\n',
  ].join('')

/** Server-sent events, each as it comes. The source ends early when the phone hangs up. */
export function events(source: AsyncIterable<StreamedEvent>) {
  async function* text() {
    for await (const event of source) yield written(event)
  }
  return file('text/event-stream; charset=utf-8', Readable.from(text()), { 'cache-control': 'no-store' })
}

/** What a body holds below its first level, as records; anything else is empty. */
export const recordOf = (value: unknown): Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value) ? { ...value } : {}
export const recordsOf = (value: unknown) => (Array.isArray(value) ? value.map(recordOf) : [])

export const textOf = (value: unknown): string =>
  typeof value === 'string' ? value : typeof value === 'number' ? String(value) : ''

export const numberOf = (value: unknown, otherwise = 0): number => {
  const number = typeof value === 'number' ? value : Number.parseFloat(textOf(value))
  return Number.isFinite(number) ? number : otherwise
}

/** The addresses in a JSON text, as forms send their pictures. */
export function addressesIn(text: unknown): string[] {
  const addresses: unknown = JSON.parse(textOf(text) || '[]')
  return Array.isArray(addresses) ? addresses.map(textOf) : []
}

/** One page of a list, by whichever names the endpoint uses for the page and its size. */
export function slice<T>(rows: readonly T[], ask: Record<string, unknown>): T[] {
  const page = numberOf(ask.pageNum ?? ask.page ?? ask.current, 1)
  const size = numberOf(ask.pageSize ?? ask.limit ?? ask.size, 20)
  return rows.slice((page - 1) * size, page * size)
}

/** The page shape that most of the main server's lists have. */
export const pageOf = <T>(rows: readonly T[], ask: Record<string, unknown>) => ({
  record: slice(rows, ask),
  total: rows.length,
})
