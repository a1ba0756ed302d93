import type MarkdownIt from 'markdown-it'
import { shallowRef } from 'vue'
import { escapeHtml } from '../html'
import { loadOnce } from '../once'
import { isTimesSign, keepTimesSigns } from './stars'

const renderer = shallowRef<MarkdownIt>()

/** Loads the plain renderer; whatever shows a preview by then shows it again. */
export const loadPlainMarkdown = loadOnce(async () => {
  const { default: MarkdownIt } = await import('markdown-it')
  renderer.value = new MarkdownIt().use(keepTimesSigns)
})

export const withoutMarks = (text: string) =>
  text
    .replace(/!?\[([^[\]]*)\]\([^()]*\)/g, '$1')
    // Of a table, each row keeps its line.
    .replace(/^[ \t]*\|[ \t|:-]*\n/gm, '')
    .replace(/^[ \t]*\|.*\|[ \t]*$/gm, (row) =>
      row
        .split('|')
        .slice(1, -1)
        .map((cell) => cell.trim())
        .join('　'),
    )
    .replace(/^[ \t]*(#+|>|[-*+]|\d+\.)[ \t]+/gm, '')
    .replace(/```\w*|[`*~]|__/g, (mark, at: number, whole: string) => (isTimesSign(whole, at) ? mark : ''))

/** The HTML of a Markdown text, for previews. Until the renderer is there it is the text without its marks. */
export function MarkdownPreview(text: string): string {
  if (renderer.value) return renderer.value.render(text)
  loadPlainMarkdown().catch((failure) => console.warn('Previews stay plain:', failure))
  return escapeHtml(withoutMarks(text))
}
