/* The renderer of answers in Markdown. It is large: only `AnswerText` loads it. */
import MarkdownIt, { type Token } from 'markdown-it'
import { shallowRef } from 'vue'
import { escapeHtml } from '@/functions/html'
import { keepTimesSigns } from '@/functions/markdown/stars'
import { loadOnce } from '@/functions/once'

type Colour = (code: string) => string

const colour = shallowRef<Colour>()
const loadColour = loadOnce(async () => {
  const { default: hljs } = await import('highlight.js/lib/common')
  colour.value = (code) => hljs.highlightAuto(code).value
})

/** Each line of coloured code by itself: what reaches over several lines is closed and begun again. */
function linesOf(html: string): string[] {
  const open: string[] = []
  return html.split('\n').map((line) => {
    const begun = open.join('')
    for (const [tag] of line.matchAll(/<\/?span[^>]*>/g)) {
      if (tag.startsWith('</')) open.pop()
      else open.push(tag)
    }
    return begun + line + '</span>'.repeat(open.length)
  })
}

function codeBlock(code: string, isWritten: boolean): string {
  if (isWritten) loadColour().catch((failure) => console.warn('Code stays without colours:', failure))
  const html = (isWritten && colour.value?.(code)) || escapeHtml(code)
  const lines = linesOf(html)
    .slice(0, -1)
    .map((line, at) => (line ? `<li><span class="line" data-line="${at + 1}"></span>${line}</li>` : ''))
  return `<pre class="code"><ol>${lines.join('')}</ol></pre>`
}

const markdown = new MarkdownIt({ html: true }).use(keepTimesSigns)
markdown.renderer.rules.fence = (tokens, at, _options, { isWritten }: { isWritten: boolean }) =>
  codeBlock(tokens[at]?.content ?? '', isWritten)

/** The tokens of each paragraph, list, table or code block. */
function blocksIn(tokens: Token[]): Token[][] {
  const blocks: Token[][] = []
  for (const token of tokens) {
    if (token.level === 0 && token.nesting >= 0) blocks.push([])
    blocks.at(-1)?.push(token)
  }
  return blocks
}

const startOfLine = (text: string, line: number) =>
  text.split('\n', line).reduce((length, { length: more }) => length + more + 1, 0)

export interface Drawn {
  text: string
  /** The HTML of each block. */
  blocks: readonly string[]
  /** Where the last block begins; what stands before it doesn't change any more. */
  last: number
  isColoured: boolean
  /** A code block has yet to end. */
  isOpen: boolean
}

/** Draws a text, or of one that has grown only what is new. */
export function draw(text: string, before?: Drawn): Drawn {
  const isColoured = !!colour.value
  const goesOn = before?.isColoured === isColoured && text.startsWith(before.text)
  const from = goesOn ? before.last : 0
  const done = goesOn ? before.blocks.slice(0, -1) : []
  const rest = text.slice(from)

  const isOpen = (text.match(/```/g)?.length ?? 0) % 2 === 1
  const env = { isWritten: !isOpen }
  const blocks = blocksIn(markdown.parse(rest, env))
  const html = blocks.map((tokens, at) =>
    markdown.renderer.render(tokens, markdown.options, { isWritten: !isOpen || at < blocks.length - 1 }),
  )
  const line = blocks.at(-1)?.[0]?.map?.[0] ?? 0
  return { text, blocks: [...done, ...html], last: from + startOfLine(rest, line), isColoured, isOpen }
}
