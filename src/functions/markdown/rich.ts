/* The renderer of the chat's Markdown. It is large: import it through `markdown/index`. */
import { tex } from '@mdit/plugin-tex'
import katex from 'katex'
import 'katex/dist/katex.min.css'
import MarkdownIt from 'markdown-it'
import { escapeHtml, pictureTag } from '../html'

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

function formula(source: string, displayMode: boolean): string {
  try {
    const html = katex.renderToString(source, { displayMode })
    return displayMode ? `<p class="katex-block ${display}">${html}</p>` : html
  } catch (failure) {
    const title = escapeHtml(failure instanceof Error ? failure.message : '')
    const text = escapeHtml(source)
    return displayMode
      ? `<p class="katex-block katex-error ${display}" title="${title}">${text}</p>`
      : `<span class="katex-error" title="${title}">${text}</span>`
  }
}

const renderer = new MarkdownIt({ linkify: true }).use(tex, { delimiters: 'all', render: formula })

renderer.renderer.rules.fence = (tokens, index) => {
  const { content = '', info = '' } = tokens[index] ?? {}
  return highlightBlock(content, info.trim().split(/\s+/)[0])
}

renderer.core.ruler.push('link_window', ({ tokens }) => {
  const links = tokens.flatMap((token) => token.children ?? []).filter(({ type }) => type === 'link_open')
  for (const link of links) {
    link.attrSet('target', '_blank')
    link.attrSet('rel', 'noopener')
  }
})

/** The HTML of a Markdown message. Three full stops alone are a blinking caret: the answer has yet to begin. */
export const render = (text: string): string =>
  text === '...' ? '<div class="input-blink"></div>' : formatMsg(renderer.render(text))
