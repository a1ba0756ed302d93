import { onEraEnd } from '../calls/era'
import type { MessagePatch } from './types'

/* What is told of a message can overtake it. It waits for as long as an answer that brings the message can take. */

const longest = 30_000
const waiting = new Map<string, { news: MessagePatch; until: number }>()
onEraEnd(() => waiting.clear())

export function holdNews(news: MessagePatch) {
  const now = Date.now()
  for (const [id, { until }] of waiting) if (until < now) waiting.delete(id)
  waiting.set(String(news.id), { news, until: now + longest })
}

/** The news of a message that has come now. */
export function takeNews(id: number): MessagePatch | undefined {
  const { news, until = 0 } = waiting.get(String(id)) ?? {}
  waiting.delete(String(id))
  return until > Date.now() ? news : undefined
}
