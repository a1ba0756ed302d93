import type { MessageQuery } from '../api/messages'
import type { DialogMessage } from './types'

/**
 * A part of a conversation without gaps: all that was said between these two messages. Nothing comes before 0, nor behind
 * Infinity.
 */
export interface Stretch {
  prevId: number
  nextId: number
}

export const holds = ({ prevId, nextId }: Stretch, id: number) => id > prevId && id < nextId

/** The page before, after or around a message; without one, the newest. */
export type PageQuery = Pick<MessageQuery, 'prevId' | 'nextId' | 'positionId'>

/**
 * What a page has all of. The message that it was asked for by may have been withdrawn, and an empty page around one says
 * nothing of its neighbours.
 */
export function stretchOf(
  { prevId, nextId, positionId = 0 }: PageQuery,
  list: readonly DialogMessage[],
): Stretch {
  const [first, last] = [list[0], list.at(-1)]
  return {
    prevId: nextId ? nextId - 1 : first ? (first.prevId ?? 0) : positionId,
    nextId: prevId ? prevId + 1 : (last ? last.nextId : positionId) || Infinity,
  }
}
