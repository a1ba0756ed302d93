import type { DialogMessage, WordChainEntry } from '@/store/modules/plan'

/* The lines of a word chain. */

export const newChain = '#接龙 \n'

/** Several messages hold one chain, and each repeats the lines before it. */
const belongs = (
  { msg }: DialogMessage<'word-chain'>,
  message: DialogMessage,
): message is DialogMessage<'word-chain'> => message.type === 'word-chain' && message.msg.uuid === msg.uuid

/**
 * All lines of a chain, each as its own author said it last: whoever joins while somebody changes a line repeats it as it
 * was. Where messages are missing on the phone, the author's may be among them, so what others repeat behind them counts.
 */
export function joined(
  chain: DialogMessage<'word-chain'>,
  all: readonly DialogMessage[],
): readonly WordChainEntry[] {
  const lines = new Map((chain.msg.list ?? []).map((entry) => [entry.id, entry]))
  const fromAuthor = new Set<number>()
  let last = 0
  for (const message of all) {
    if ((message.prevId ?? 0) > last) fromAuthor.clear()
    last = message.id
    if (!belongs(chain, message)) continue
    for (const entry of message.msg.list ?? []) {
      if (entry.type === 'case' && !lines.has(entry.id)) continue
      if (entry.userId === message.userId) fromAuthor.add(entry.id)
      else if (fromAuthor.has(entry.id)) continue
      lines.set(entry.id, entry)
    }
  }
  return [...lines.values()].filter(({ text }) => text.trim())
}

/** The lines that a message shows. Of people who joined at the same moment none had the others' lines: the last has all. */
export const shownIn = (message: DialogMessage<'word-chain'>, all: readonly DialogMessage[]) =>
  joined(
    message,
    all.filter(({ id }) => id <= message.id),
  )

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
