import table from './emoji.json'

/*
 * The signs of each kind in the order in which they are offered, with their Chinese names and the words that find them.
 * Order and kinds come from emojione 2.2.7, names and words from emojibase-data; both are under the MIT licence.
 */

type Row = [sign: string, name: string, words: string]
const rows = table as unknown as Record<string, Row[]>

export interface Emoji {
  sign: string
  name: string
}

const emojiOf = ([sign, name]: Row): Emoji => ({ sign, name })

/** The kinds by their letter, each with the sign that stands for it. */
export const kinds = [
  { letter: 'p', name: '人物', sign: '😀' },
  { letter: 'n', name: '自然', sign: '🐶' },
  { letter: 'd', name: '食物', sign: '🍔' },
  { letter: 's', name: '符号', sign: '❤️' },
  { letter: 'a', name: '活动', sign: '⚽' },
  { letter: 't', name: '旅行', sign: '✈️' },
  { letter: 'o', name: '物品', sign: '💡' },
  { letter: 'f', name: '旗帜', sign: '🚩' },
] as const

export const emojiOfKind = (letter: string): Emoji[] => (rows[letter] ?? []).map(emojiOf)

/** Those whose name or words hold a text; none for an empty one. */
export function findEmoji(key: string): Emoji[] {
  const wanted = key.trim().toLowerCase()
  if (!wanted) return []
  const found = Object.values(rows)
    .flat()
    .filter(([, name, words]) => `${name} ${words}`.toLowerCase().includes(wanted))
  return [...new Map(found.map((row) => [row[0], emojiOf(row)])).values()]
}
