import { escapeHtml } from '@/functions/html'
import { markup, plainText } from './task'

/* A description may come with marks. It is written as plain text, whose paragraphs stay. */

const paragraphs = (html: string) => html.split(/<\/(?:p|div|li|h[1-6]|tr|blockquote)>|<br\s*\/?>/i)

/** The words of a description, a line for each paragraph. */
export function linesOf(remark: string | null | undefined): string {
  const text = remark ?? ''
  const lines = markup.test(text) ? paragraphs(text) : text.split('\n')
  return lines.map(plainText).join('\n').trim()
}

/** What is sent for written lines: with marks when the description had some before, or when words would pass for them. */
export const describedBy = (lines: string, before?: string | null): string =>
  markup.test(before ?? '') || markup.test(lines)
    ? lines
        .split('\n')
        .map((line) => `<p>${escapeHtml(line)}</p>`)
        .join('')
    : lines

/** Whether there is more in a description than words. */
export const holdsMore = (remark: string | null | undefined) =>
  /<(img|a|table|video|audio)\b/i.test(remark ?? '')
