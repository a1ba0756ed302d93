/*
 * Takes descriptions from text with marks to plain lines and back, and checks that no words are
 * lost on the way, also when a new task is sent.
 */
import { describe, expect, test } from 'vitest'
import { describedBy, holdsMore, linesOf } from './description'
import { emptyDraft, newTask } from './form/draft'

describe('a description', () => {
  test('keeps its paragraphs when it is corrected, and its marks only if it had some', () => {
    const html = '<p>支模 &lt; 5 天</p><p><b>验收</b><br>拍照</p>'
    const lines = linesOf(html)
    expect(lines).toBe('支模 < 5 天\n验收\n拍照')
    // The number of days survives only because `<` is escaped on the way back; otherwise it could
    // be read as a mark.
    expect(linesOf(describedBy(lines, html))).toBe(lines)
    expect(describedBy(lines, html)).toContain('<p>支模 &lt; 5 天</p>')
    expect(describedBy('一\n二', '旧的')).toBe('一\n二')
    // There were no marks before, but the `<b>` that was typed looks like one. So the lines are
    // sent escaped and in paragraphs, and read back unchanged.
    const signs = '见图 <b>\n间距 <200'
    expect(linesOf(describedBy(signs, '旧的'))).toBe(signs)
  })

  test('of a new task keeps what stands between "<" and ">"', () => {
    const written = '强度<C30或坍落度>180的一律退回'
    expect(linesOf(newTask({ ...emptyDraft(), content: written }).content)).toBe(written)
  })

  // The last case guards the word boundary in the pattern: `<article>` begins with `<a` but is no
  // link.
  test('with pictures, links or tables holds more than words', () => {
    expect(['<p>字</p>', '<img src="a">', '<a href="b">c</a>', '<article>'].map(holdsMore)).toEqual([
      false,
      true,
      true,
      false,
    ])
  })
})
