import { exchange, type HttpRequest } from './http'

/**
 * Sends a request and hands over the reply's bytes as they come, each when the last one has been dealt with. Answers
 * with the status once the reply has ended; a failure's body is not handed over. The time-out is for the reply's
 * beginning.
 */
export const byteStream = (
  request: HttpRequest,
  onBytes: (bytes: Uint8Array<ArrayBuffer>) => unknown,
): Promise<number> =>
  exchange(request, async (reply, arrived) => {
    arrived()
    const reader = reply.ok ? reply.body?.getReader() : undefined
    for (;;) {
      const { value } = (await reader?.read()) ?? {}
      if (!value) return reply.status
      await onBytes(value)
    }
  })

/** The same with the reply's text, never half a character. */
export async function stream(request: HttpRequest, onText: (text: string) => void): Promise<number> {
  const decoder = new TextDecoder()
  const tell = (text: string) => {
    try {
      if (text) onText(text)
    } catch (failure) {
      console.error('A listener of a stream failed', failure)
    }
  }
  const status = await byteStream(request, (bytes) => tell(decoder.decode(bytes, { stream: true })))
  tell(decoder.decode())
  return status
}

export interface ServerEvent {
  /** The last id that the server gave, with this event or before. */
  id: string
  /** "message" unless the server named it. */
  type: string
  data: string
}

/** Listens to server-sent events until the server ends them, by GET or any other method. */
export async function serverEvents(
  request: HttpRequest,
  onEvent: (event: ServerEvent) => void,
): Promise<number> {
  const { createParser } = await import('eventsource-parser')
  let last = ''
  const parser = createParser({
    onEvent({ id, event = 'message', data }) {
      last = id ?? last
      onEvent({ id: last, type: event, data })
    },
  })
  const headers = { Accept: 'text/event-stream', ...request.headers }
  return stream({ ...request, headers }, (text) => parser.feed(text))
}
