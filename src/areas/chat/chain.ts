import type { DialogMessage, WordChainEntry } from '@/store/modules/plan'

/* The lines of a word chain. */

export const newChain = '#接龙 \n'

/** The messages that hold a chain, the oldest first. */
const messagesWith = (chain: DialogMessage<'word-chain'>, all: readonly DialogMessage[]) =>
  all
    .filter(
      (other): other is DialogMessage<'word-chain'> =>
        other.type === 'word-chain' && other.msg.uuid === chain.msg.uuid,
    )
    .sort((a, b) => a.id - b.id)

/** All lines of a chain, each in its newest wording. Several messages hold one chain, and each repeats its lines. */
export function joined(
  message: DialogMessage<'word-chain'>,
  all: readonly DialogMessage[],
): readonly WordChainEntry[] {
  const told = messagesWith(message, all).flatMap(({ msg }) => msg.list ?? [])
  const own = message.msg.list ?? []
  const newest = new Map([...own, ...told].map((entry) => [entry.id, entry]))
  const ids = [...own, ...told.filter(({ type }) => type !== 'case')].map(({ id }) => id)
  return [...new Set(ids)].flatMap((id) => newest.get(id) ?? []).filter(({ text }) => text.trim())
}

/**
 * The lines that a message shows. Of people who joined at the same moment, none had the others' lines: the newest
 * message has them all.
 */
export const shownIn = (message: DialogMessage<'word-chain'>, all: readonly DialogMessage[]) =>
  (messagesWith(message, all).at(-1)?.id ?? 0) > message.id ? (message.msg.list ?? []) : joined(message, all)

/** The lines of a chain with those that somebody has changed or added. */
export const withOwn = (known: readonly WordChainEntry[], own: readonly WordChainEntry[]) => [
  ...known.map((entry) => own.find(({ id }) => id === entry.id) ?? entry),
  ...own.filter(({ id }) => !known.some((entry) => entry.id === id)),
]

/** What is sent: no empty line but one that was emptied, and nothing that stands there already. */
export const sendable = (entries: readonly WordChainEntry[], known: readonly WordChainEntry[] = []) =>
  entries.filter(({ id, text }, at) =>
    text.trim()
      ? entries.findIndex((other) => other.text === text) === at
      : known.some((entry) => entry.id === id),
  )

export const hasDoubles = (entries: readonly WordChainEntry[]) => {
  const texts = entries.map(({ text }) => text).filter((text) => text.trim())
  return new Set(texts).size < texts.length
}
