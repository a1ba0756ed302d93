import type MarkdownIt from 'markdown-it'

const isApart = (sign: string | undefined) => !sign || /[\s\d]/.test(sign)

/** On a site, a single star between blanks or digits multiplies: "木方 4*9*300", "48 *3.5* 100根". */
export const isTimesSign = (text: string, at: number) =>
  text[at] === '*' && isApart(text[at - 1]) && isApart(text[at + 1])

/** Lets those stars stand as they were written. */
export function keepTimesSigns(markdown: MarkdownIt) {
  markdown.inline.ruler.before('emphasis', 'times', (state, silent) => {
    if (!isTimesSign(state.src, state.pos)) return false
    if (!silent) state.pending += '*'
    state.pos++
    return true
  })
}
