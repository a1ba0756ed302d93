import { isTimesSign } from './stars'

export { loadPlainMarkdown, MarkdownPreview, withoutMarks } from './plain'

/** The HTML of a Markdown message, with formulas and code blocks. Its renderer loads with the first one. */
export const MarkdownConver = async (text: string): Promise<string> => (await import('./rich')).render(text)

const richTags = /<\/(strong|s|em|u|ol|ul|li|blockquote|pre|img|a)>/i
const marks = [
  /(^|\s)#+\s/,
  /(^|\s)(\*\*.*\*\*|__.*__|\*.*\*|_.*_|~~.*~~)/,
  /(^|\s)!?\[.*?\]\(.*?\)/,
  /(^|\s)`[^`]*`/,
  /(^|\s)```[\s\S]*```/,
]

/** An outgoing text is Markdown if it has its marks and the input box has not formatted it already. */
export function isMarkdownFormat(html: string, plain: string): boolean {
  if (!html) return false
  const rest = html.replace(/<p[^>]*>/gi, '\n').replace(/(^|\s)```[\s\S]*```/, '$1')
  if (richTags.test(rest) || /<span[^>]*\sclass="mention"/i.test(rest)) return false
  const marked = plain.replace(/\*/g, (star, at: number) => (isTimesSign(plain, at) ? '×' : star))
  return marks.some((mark) => mark.test(marked))
}
