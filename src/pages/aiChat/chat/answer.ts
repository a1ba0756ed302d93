import { readBody } from '@/platform/network'
import type { AiMessage } from '@/utils/api/assistant'

/** One line of a streamed answer. */
export interface AiStreamEvent {
  event: string
  content?: string | null
  messageId?: string | number | null
}

/**
 * Reads a reply line by line: each is `data:` and an event, with or without a blank line after it. Lines that are
 * none are passed over. The answer tells what follows the last line end.
 */
export function eventReader(onEvent: (event: AiStreamEvent) => void) {
  let rest = ''
  return (text: string): string => {
    const lines = (rest + text).split('\n')
    rest = lines.pop() ?? ''
    for (const line of lines) {
      const event = eventIn(line)
      if (event) onEvent(event)
    }
    return rest
  }
}

function eventIn(line: string): AiStreamEvent | undefined {
  const event = readBody(line.slice(5))
  return typeof event === 'object' && event && 'event' in event ? (event as AiStreamEvent) : undefined
}

/** What is written at the moment: what the assistant is doing, the answer, or why there is none. */
type Writes = 'loading' | 'message' | 'error'

/** A message as the chat shows it. The server's id comes late, so it is known by a key of the phone. */
export interface Shown extends AiMessage {
  key: string
  /** The server is working on it, and the phone listens. */
  waiting?: boolean
  /** The connection broke off; the rest is fetched later. */
  lost?: boolean
  /** Why a question has no answer. */
  failed?: string
  /** Addresses of the photos that a question of this visit has. */
  imgList?: readonly string[]
  writes?: Writes
  /** What has arrived and is still to be written. */
  rest?: string
  /** Figures that are shown once the answer is complete. */
  held?: Pick<AiMessage, 'chartJson' | 'sqlResult'>
}

/** A text that takes the place of what stood there. */
const instead = (writes: Writes, text: string): Partial<Shown> => ({ content: '', rest: text, writes })

function told(answer: Shown, { event, content }: AiStreamEvent): Partial<Shown> {
  const text = content ?? ''
  switch (event) {
    case 'loading':
      return instead('loading', text)
    case 'message_start':
      return { content: '', rest: '', writes: undefined }
    case 'message':
      return answer.writes === 'message' ? { rest: (answer.rest ?? '') + text } : instead('message', text)
    case 'error':
      return { ...instead('error', text), waiting: false }
    case 'sql_result':
      return { held: { ...answer.held, sqlResult: text } }
    case 'chart_json':
      return { held: { ...answer.held, chartJson: text } }
    case 'project_select':
      return { projectSelect: content }
    case 'picture_url_json':
      return { imgChilderList: content }
    case 'success_status':
      return { messageSuccessStatus: content }
    case 'message_end':
      return { ...answer.held, held: undefined }
  }
  return {}
}

/** An answer after one more event. */
export const heard = (answer: Shown, event: AiStreamEvent): Shown => ({
  ...answer,
  ...(event.messageId ? { id: event.messageId } : {}),
  ...told(answer, event),
})

/** The typewriter writes one Chinese character at a time, anything else up to the next one. */
const piece = /^(?:[\u4e00-\u9fa5]|[^\u4e00-\u9fa5]+)/

export function typed(answer: Shown): Shown {
  const [next = ''] = piece.exec(answer.rest ?? '') ?? []
  return { ...answer, content: (answer.content ?? '') + next, rest: answer.rest?.slice(next.length) }
}

/** The answer with all that has arrived. */
export const written = (answer: Shown): Shown =>
  answer.rest ? { ...answer, content: (answer.content ?? '') + answer.rest, rest: '' } : answer
