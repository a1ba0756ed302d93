import type { DialogMessage, WordChainEntry } from '@/store/modules/plan'

/* The lines of a word chain while somebody writes them. */

export const newChain = '#接龙 \n'

/** All lines of a chain, each in its newest wording. Several messages hold one chain, and each repeats its lines. */
export function joined(
  message: DialogMessage<'word-chain'>,
  all: readonly DialogMessage[],
): readonly WordChainEntry[] {
  const isSame = (other: DialogMessage): other is DialogMessage<'word-chain'> =>
    other.type === 'word-chain' && other.msg.uuid === message.msg.uuid
  const told = all
    .filter(isSame)
    .sort((a, b) => a.id - b.id)
    .flatMap(({ msg }) => msg.list ?? [])
  const own = message.msg.list ?? []
  const newest = new Map([...own, ...told].map((entry) => [entry.id, entry]))
  const ids = [...own, ...told.filter(({ type }) => type !== 'case')].map(({ id }) => id)
  return [...new Set(ids)].flatMap((id) => newest.get(id) ?? []).filter(({ text }) => text.trim())
}

/** What is sent: no empty example, and nothing that stands there already. */
export const sendable = (entries: readonly WordChainEntry[]) =>
  entries.filter(
    ({ type, text }, at) =>
      !(type === 'case' && !text) && entries.findIndex((other) => other.text === text) === at,
  )

export const hasDoubles = (entries: readonly WordChainEntry[]) =>
  new Set(entries.map(({ text }) => text)).size < entries.length
