import type MarkdownIt from 'markdown-it'
import { shallowRef } from 'vue'
import { escapeHtml } from '../html'

const renderer = shallowRef<MarkdownIt>()
let loading: Promise<void> | undefined

/** Loads the plain renderer; whatever shows a preview by then shows it again. */
export const loadPlainMarkdown = (): Promise<void> =>
  (loading ??= import('markdown-it').then(
    ({ default: MarkdownIt }) => void (renderer.value = new MarkdownIt()),
    () => void (loading = undefined),
  ))

export const withoutMarks = (text: string) =>
  text
    .replace(/!?\[([^[\]]*)\]\([^()]*\)/g, '$1')
    .replace(/^[ \t]*(#+|>|[-*+]|\d+\.)[ \t]+/gm, '')
    .replace(/```\w*|[`*~]|__/g, '')

/** The HTML of a Markdown text, for previews. Until the renderer is there it is the text without its marks. */
export function MarkdownPreview(text: string): string {
  if (renderer.value) return renderer.value.render(text)
  void loadPlainMarkdown()
  return escapeHtml(withoutMarks(text))
}
