import { attributeOf, escapeHtml } from '@/functions/html'

/*
 * A message is HTML, the box it is written in knows plain text alone. There a mention stands as "@周建国" and a picture
 * as "[图片]"; they become what they stand for again when the message is sent.
 */

export interface Sign {
  /** As it stands in the text. */
  sign: string
  markup: string
}

export interface Written {
  text: string
  /** In the order in which they stand in the text. */
  signs: readonly Sign[]
}

export const nothing: Written = { text: '', signs: [] }

/** Somebody, everybody (with the id 0) or a task, named in a message. */
export interface Mention {
  id: number
  name: string
  char?: '@' | '#'
  /** Its place in the list that it was chosen from. */
  index?: number
}

const edge = '\uFEFF'

export function mentionMarkup({ id, name, char = '@', index = 0 }: Mention): string {
  const shown = escapeHtml(name)
  return (
    `<span class="mention" data-index="${index}" data-denotation-char="${char}" data-id="${id}" data-value="${shown}">` +
    `${edge}<span contenteditable="false"><span class="ql-mention-denotation-char">${char}</span>${shown}</span>${edge}</span>`
  )
}

export const mentionSign = (mention: Mention): Sign => ({
  sign: `${mention.char ?? '@'}${mention.name}`,
  markup: mentionMarkup(mention),
})

export const paragraph = (html: string) => `<p>${html}</p>`

/** Only what the signs still in the text stand for comes along. */
export function toMarkup({ text, signs }: Written): string {
  if (!text.trim()) return ''
  let rest = text
  let html = ''
  for (const { sign, markup } of signs) {
    const at = rest.indexOf(sign)
    if (at < 0) continue
    html += escapeHtml(rest.slice(0, at)) + markup
    rest = rest.slice(at + sign.length)
  }
  return paragraph(html + escapeHtml(rest))
}

const isMention = (element: Element) => element.tagName === 'SPAN' && element.classList.contains('mention')

function signOf(element: Element): Sign | undefined {
  if (element.tagName === 'IMG') return { sign: '[图片]', markup: element.outerHTML }
  const name = (element.textContent ?? '').replaceAll(edge, '').trim()
  if (isMention(element)) {
    const id = Number(element.getAttribute('data-id'))
    const char = name.startsWith('#') ? '#' : '@'
    return mentionSign({ id, name: name.replace(/^[@#]/, ''), char })
  }
  return element.tagName === 'A' ? { sign: name, markup: element.outerHTML } : undefined
}

const parse = (html: string) => new DOMParser().parseFromString(html, 'text/html').body

/** The text of a message for the box that edits it. */
export function fromMarkup(html: string): Written {
  const signs: Sign[] = []
  const textOf = (node: Node): string => {
    if (!(node instanceof Element)) return node.textContent ?? ''
    const sign = signOf(node)
    if (sign) signs.push(sign)
    if (sign) return sign.sign
    if (node.tagName === 'BR') return '\n'
    const inside = [...node.childNodes].map(textOf).join('')
    // An empty paragraph holds a line break.
    return /^(P|DIV|LI|TR|H\d)$/.test(node.tagName) ? `${inside.replace(/\n$/, '')}\n` : inside
  }
  const text = [...parse(html).childNodes].map(textOf).join('').replaceAll('\u00A0', ' ')
  return { text: text.replace(/\n$/, ''), signs }
}

/** Lists, tables and marks would be lost in a box of plain text. */
export const isPlain = (html: string): boolean =>
  [...parse(html).querySelectorAll('*')].every(
    (element) => /^(P|BR|A|IMG)$/.test(element.tagName) || element.closest('span.mention, a'),
  )

/** Whom a message's HTML mentions. */
export const mentionedIn = (html: string): number[] =>
  (html.match(/<span\s[^<>]*>/gi) ?? [])
    .filter((tag) => /\sclass="mention user"/i.test(tag))
    .map((tag) => Number(attributeOf(tag, 'data-id')))
    .filter((id) => id > 0)
