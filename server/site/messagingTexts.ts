import { textOf } from '../answers.ts'

const sent =
  /<span class="mention" data-index="[^"]*" data-denotation-char="([@#])" data-id="(\d+)" data-value="([^"]*)">.*?\uFEFF<\/span>/gs

/** A message as it is stored, and whom it mentions; 0 is everybody. */
export function storedText(html: string): { text: string; mentions: number[] } {
  const mentions: number[] = []
  const text = html.replace(sent, (_whole, char: string, id: string, name: string) => {
    if (char === '@') mentions.push(Number(id))
    return `<span class="mention ${char === '@' ? 'user' : 'task'}" data-id="${id}">${char}${name}</span>`
  })
  return { text, mentions }
}

/** Apps send a reaction with each unit of its sign as "%" or "/u" and a number. */
export const symbolIn = (escaped: string) =>
  escaped.replace(/\/u([0-9A-F]{4})|%([0-9A-F]{2})/g, (_whole, long?: string, short = '') =>
    String.fromCharCode(Number.parseInt(long ?? short, 16)),
  )

/** Ticks an entry of a list in a message. */
export function ticked(html: string, index: number, checked: boolean): string {
  let at = 0
  return html.replace(/data-list="(?:un)?checked"/g, (mark) =>
    at++ === index ? `data-list="${checked ? 'checked' : 'unchecked'}"` : mark,
  )
}

/** What people read of a text holds the word, which is in small letters. */
export const says = (html: unknown, word: string) =>
  textOf(html)
    .replace(/<[^>]+>/g, '')
    .toLowerCase()
    .includes(word)
