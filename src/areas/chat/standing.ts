import type { MessageView } from '@/components/chat/MessageList/index.vue'
import { holds, type PageQuery, type Stretch } from '@/store/modules/plan/messages/stretches'

/*
 * Where in a conversation its reader stands. The phone may have several stretches of it, such as the newest messages and
 * those around a hit. The reader sees one of them, and the next page joins it when they come to its edge.
 */

export interface Standing {
  /** The stretches that are here, in their order. */
  known: readonly Stretch[]
  /** The first message in sight. Whoever follows the end stands there. */
  at: number
  /** Messages may have come, changed or gone without a word. */
  isOutdated: boolean
}

/** Behind all messages. */
export const theEnd = Number.MAX_SAFE_INTEGER

export const start: Standing = { known: [], at: theEnd, isOutdated: true }

export const isKnown = ({ known }: Standing, id: number) => known.some((one) => holds(one, id))

/** What the reader sees. Where no stretch is known, it is all that came since the last one, until a page tells more. */
export function stretchHere({ known, at }: Standing): Stretch {
  const before = known.filter(({ prevId }) => prevId < at).at(-1) ?? { prevId: 0, nextId: 0 }
  return holds(before, at) ? before : { ...before, nextId: Infinity }
}

/** A page has come. Whoever is at the end begins anew with it: what was here before may be outdated. */
export function withPage({ known, at, isOutdated }: Standing, page: Stretch): Standing {
  const isNewest = at === theEnd && page.nextId === Infinity
  const others = isNewest ? [] : known
  const meets = ({ prevId, nextId }: Stretch) => prevId < page.nextId && page.prevId < nextId
  const met = [page, ...others.filter(meets)]
  const joined = {
    prevId: Math.min(...met.map(({ prevId }) => prevId)),
    nextId: Math.max(...met.map(({ nextId }) => nextId)),
  }
  const all = [joined, ...others.filter((one) => !meets(one))]
  return {
    known: all.sort((one, other) => one.prevId - other.prevId),
    at,
    isOutdated: isOutdated && !isNewest,
  }
}

/** The line was dead: behind the last message that came before, some may be missing. */
export const cutBehind = ({ known, at }: Standing, last: number): Standing => ({
  known: known.map((one) => (one.nextId === Infinity ? { ...one, nextId: last + 1 } : one)),
  at,
  isOutdated: true,
})

/** The page around the reader. */
export const pageHere = ({ at }: Standing): PageQuery => (at === theEnd ? {} : { positionId: at })

/** The page that a reader needs who has these of so many rows in sight. */
export function neededPage(
  standing: Standing,
  { first, last }: Pick<MessageView, 'first' | 'last'>,
  count: number,
): PageQuery | undefined {
  const { at, isOutdated } = standing
  const { prevId, nextId } = stretchHere(standing)
  if (at === theEnd ? isOutdated : !isKnown(standing, at)) return pageHere(standing)
  if (last >= count - 1 && nextId < Infinity) return { nextId }
  if (first <= 1 && prevId) return { prevId }
  return undefined
}
