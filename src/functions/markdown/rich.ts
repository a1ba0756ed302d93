/* The renderer of the chat's Markdown. It is large: import it through `markdown/index`. */
import { tex } from '@mdit/plugin-tex'
import katex from 'katex'
import 'katex/dist/katex.min.css'
import MarkdownIt from 'markdown-it'
import { addressLength, escapeHtml, pictureTag } from '../html'
import { keepTimesSigns } from './stars'

/** A code block with its language and a label that copies it; the chat finds them by their classes. */
export const highlightBlock = (code: string, lang = ''): string =>
  '<pre class="code-block-wrapper"><div class="code-block-header">' +
  `<span class="code-block-header__lang">${escapeHtml(lang)}</span>` +
  '<span class="code-block-header__copy">复制代码</span></div>' +
  `<code class="hljs code-block-body ${escapeHtml(lang)}">${escapeHtml(code)}</code></pre>`

/** Puts every picture into a box of its own size. */
export const formatMsg = (html: string): string =>
  html.replace(pictureTag, (tag) => `<div class="no-size-image-box">${tag}</div>`)

const display = 'katexmath-block rounded-md p-[10px]'

/*
 * A formula takes a hundred times as long as other text, and each of its marks looks for its end through all that
 * follows. So what is beyond these stands as it was written, and nobody's message holds up its readers.
 */
const mostMarks = 500
const mostFormulas = 3000

/** A rule or a gap of a formula takes so many lines at most. */
const tallest = 20

/** With a macro of its own, a short formula becomes one of millions of letters: it stands as it was written, too. */
const definesMacros = /\\([egx]?def|(future)?let|(re)?newcommand|providecommand)(?![a-z@])/i

/** How many characters of formulas the message may still have. */
let left = 0

function formula(source: string, displayMode: boolean): string {
  left -= source.length + 20
  if (left < 0 || definesMacros.test(source))
    return displayMode ? `<p>${escapeHtml(source)}</p>` : escapeHtml(source)
  try {
    const html = katex.renderToString(source, { displayMode, maxSize: tallest })
    return displayMode ? `<p class="katex-block ${display}">${html}</p>` : html
  } catch (failure) {
    const title = escapeHtml(failure instanceof Error ? failure.message : '')
    const text = escapeHtml(source)
    return displayMode
      ? `<p class="katex-block katex-error ${display}" title="${title}">${text}</p>`
      : `<span class="katex-error" title="${title}">${text}</span>`
  }
}

/** Whoever begins a new line means one. */
const settings = { linkify: true, breaks: true }

function rendererOf(markdown: MarkdownIt): MarkdownIt {
  markdown.use(keepTimesSigns)
  markdown.linkify.add('http:', { validate: (text, at) => addressLength(text.slice(at)) })
  markdown.renderer.rules.fence = (tokens, index) => {
    const { content = '', info = '' } = tokens[index] ?? {}
    return highlightBlock(content, info.trim().split(/\s+/)[0])
  }
  markdown.core.ruler.push('link_window', ({ tokens }) => {
    const links = tokens.flatMap((token) => token.children ?? []).filter(({ type }) => type === 'link_open')
    for (const link of links) {
      link.attrSet('target', '_blank')
      link.attrSet('rel', 'noopener')
    }
  })
  return markdown
}

const plain = rendererOf(new MarkdownIt(settings))
const renderer = rendererOf(new MarkdownIt(settings).use(tex, { delimiters: 'all', render: formula }))

/** The HTML of a Markdown message. Three full stops alone are a blinking caret: the answer has yet to begin. */
export function render(text: string): string {
  if (text === '...') return '<div class="input-blink"></div>'
  left = mostFormulas
  const marks = text.match(/\$|\\[([]/g)?.length ?? 0
  return formatMsg((marks > mostMarks ? plain : renderer).render(text))
}
