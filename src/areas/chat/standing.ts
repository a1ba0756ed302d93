import type { MessageView } from '@/components/chat/MessageList/index.vue'
import { holds, type PageQuery, type Stretch } from '@/store/modules/plan/messages/stretches'

/*
 * Where in a conversation its reader stands. The phone may have several stretches of it, such as the newest messages and
 * those around a hit. The reader sees one of them, and the next page joins it when they come to its edge.
 */

export interface Standing {
  /** The stretches that are here, in their order. */
  known: readonly Stretch[]
  /** The first and the last message in sight. Whoever follows the end has nothing but that in sight. */
  from: number
  to: number
  /** Messages may have come, changed or gone without a word. */
  isOutdated: boolean
}

/** Behind all messages that the server has. */
export const theEnd = Number.MAX_SAFE_INTEGER

export const start: Standing = { known: [], from: theEnd, to: theEnd, isOutdated: true }

export const isKnown = ({ known }: Standing, id: number) => known.some((one) => holds(one, id))

const lastBefore = ({ known, from }: Standing): Stretch =>
  known.filter(({ prevId }) => prevId < from).at(-1) ?? { prevId: 0, nextId: 0 }

/** What the reader sees. What they have in sight stays there: until a page closes a gap in it, all that is here shows. */
export function stretchHere(standing: Standing): Stretch {
  const stretch = lastBefore(standing)
  return holds(stretch, standing.to) ? stretch : { ...stretch, nextId: Infinity }
}

/** A page has come. Whoever follows the end begins anew with the newest: what was here before may be outdated. */
export function withPage(standing: Standing, page: Stretch): Standing {
  const isNewest = standing.from === theEnd && page.nextId === Infinity
  const others = isNewest ? [] : standing.known
  const meets = ({ prevId, nextId }: Stretch) => prevId < page.nextId && page.prevId < nextId
  const met = [page, ...others.filter(meets)]
  const joined = {
    prevId: Math.min(...met.map(({ prevId }) => prevId)),
    nextId: Math.max(...met.map(({ nextId }) => nextId)),
  }
  return {
    ...standing,
    known: [joined, ...others.filter((one) => !meets(one))].sort((one, other) => one.prevId - other.prevId),
    isOutdated: standing.isOutdated && !isNewest,
  }
}

/** The line was dead: behind the last message that came before, some may be missing. */
export const cutBehind = (standing: Standing, last: number): Standing => ({
  ...standing,
  known: standing.known.map((one) => (one.nextId === Infinity ? { ...one, nextId: last + 1 } : one)),
  isOutdated: true,
})

/** The page around the reader. */
export const pageHere = ({ from }: Standing): PageQuery => (from === theEnd ? {} : { positionId: from })

/** The page that a reader needs who has these of so many rows in sight. */
export function neededPage(
  standing: Standing,
  { first, last }: Pick<MessageView, 'first' | 'last'>,
  count: number,
): PageQuery | undefined {
  const { from, to, isOutdated } = standing
  if (from === theEnd ? isOutdated : !isKnown(standing, from)) return pageHere(standing)
  const { prevId, nextId } = lastBefore(standing)
  if (nextId < Infinity && (to >= nextId || last >= count - 1)) return { nextId }
  if (first <= 1 && prevId) return { prevId }
  return undefined
}
