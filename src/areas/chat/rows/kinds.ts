import type { VoteMessage, WordChainEntry } from '@/store/modules/plan'

/* Sizes, texts and results that messages of certain kinds show. */

/** The longest side of a picture in a message, in pixels. */
const longest = 220

/** A picture or a video fits into a square and keeps its proportions; none where its size is unknown. */
export function frameOf({ width = 0, height = 0 }: { width?: number; height?: number }) {
  if (!width || !height) return undefined
  const side = Math.max(width, height, longest)
  return { width: `${(width * longest) / side}px`, height: `${(height * longest) / side}px` }
}

/** The bar of a voice message grows with it, up to 36 seconds. */
export const voiceWidth = (duration: number) => 50 + Math.min(180, Math.floor(duration / 200))

export function voiceTime(duration: number): string {
  const minutes = Math.floor(duration / 60_000)
  const seconds = Math.floor(duration / 1000) % 60
  return minutes ? `${minutes}:${seconds}″` : `${Math.max(1, seconds)}″`
}

export const meetingNumber = (id = '') =>
  id.length < 6 ? id : [id.slice(0, 3), id.slice(3, 6), id.slice(6)].filter(Boolean).join(' ')

export interface ChainLine {
  text: string
  /** From 1 on; the example has none. */
  number?: number
}

/** The lines of a word chain. A long one that is folded has a gap before its last line, which a tap fills. */
export function chainLines(list: readonly WordChainEntry[], unfolded: boolean) {
  const example = list.filter(({ type }) => type === 'case').map(({ text }): ChainLine => ({ text }))
  const lines = list
    .filter(({ type, text }) => type !== 'case' && text)
    .map(({ text }, at): ChainLine => ({ text, number: at + 1 }))
  const isFolded = !unfolded && list.length > 4 && lines.length > 3
  return isFolded
    ? { before: [...example, ...lines.slice(0, 2)], after: lines.slice(-1), isFolded }
    : { before: [...example, ...lines], after: [], isFolded }
}

/** How many chose each option of a vote, and who. */
export function voteResults({ list = [], votes = [] }: VoteMessage) {
  return list.map(({ id, text }) => {
    const voters = votes.filter((vote) => vote.votes.map(String).includes(String(id)))
    const share = voters.length ? ((voters.length / votes.length) * 100).toFixed(2) : '0.00'
    return { id, text, voters: voters.map(({ userId }) => userId), share }
  })
}

const emoji = /^\s*(?:<p>)?\s*((?:[\u{10000}-\u{10FFFF}]\uFE0F?\s*){1,3})(?:<\/p>)?\s*$/u

/** A text of one to three emoji alone shows them large. */
export const emojiCount = (html = '') => [...(emoji.exec(html)?.[1]?.replace(/[\s\uFE0F]/g, '') ?? '')].length

/** A text of emoji alone, or of one sticker, has no bubble. */
export const isPictorial = (html = '') =>
  emojiCount(html) > 0 || /^\s*<img\s+class="emoticon"[^<>]*>\s*$/.test(html)
