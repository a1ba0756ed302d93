import { describe, expect, test } from 'vitest'
import { isMarkdownFormat, MarkdownConver } from '.'

describe('Markdown', () => {
  const link =
    '<a href="https://a.example/%E5%9B%BE.pdf" target="_blank" rel="noopener">https://a.example/图.pdf</a>'

  test('is rendered with code blocks, safe links, formulas and boxed pictures', async () => {
    const html = await MarkdownConver('```sql\n<b>\n```\nhttps://a.example $x^2$ $\\frac$ ![a](b.png) <i>')
    expect(html).toContain('<span class="code-block-header__lang">sql</span>')
    expect(html).toContain('<code class="hljs code-block-body sql">&lt;b&gt;\n</code>')
    expect(html).toContain('<a href="https://a.example" target="_blank" rel="noopener">')
    expect(html).toContain('class="katex"')
    expect(html).toMatch(/<span class="katex-error" title="[^"]+">\\frac<\/span>/)
    expect(html).toContain('<div class="no-size-image-box"><img src="b.png" alt="a"></div>')
    expect(html).toContain('&lt;i&gt;')
    expect(await MarkdownConver('...')).toBe('<div class="input-blink"></div>')
  })

  test('holds no formula that is higher than a screen', async () => {
    const heights = (await MarkdownConver('$\\rule{1em}{999999em}$')).matchAll(/height:\s*([\d.]+)em/g)
    expect(Math.max(...[...heights].map(([, height]) => Number(height)))).toBeLessThan(40)
  })

  test.each([
    ['\\def\\a{x}\\a', false],
    ['\\global\\let\\a=x\\a', false],
    ['\\renewcommand{\\pi}{x}\\pi', false],
    ['\\left(x\\right)\\leq\\deg x', true],
  ])('%s is a formula only without macros of its own: %s', async (formula, shown) => {
    const html = await MarkdownConver(`$${formula}$`)
    expect([html.includes('class="katex"'), html === `<p>${formula}</p>\n`]).toEqual([shown, !shown])
  })

  test.each([
    ['木方 4 * 9 * 300\n钢管 48 *3.5* 100根', '木方 4 * 9 * 300<br>\n钢管 48 *3.5* 100根'],
    ['**3号楼** 4*9*300 *急*', '<strong>3号楼</strong> 4*9*300 <em>急</em>'],
    ['见“https://a.example/图.pdf”。', `见“${link}”。`],
    ['(https://a.example/图.pdf).', `(${link}).`],
  ])('%s keeps its lines and its stars, and no sign gets into a link', async (text, html) => {
    expect(await MarkdownConver(text)).toBe(`<p>${html}</p>\n`)
  })

  test.each([
    ['<p>**粗**</p>', '**粗**', true],
    ['<p># 标题</p>', '# 标题', true],
    ['<p>#标题</p>', '#标题', false],
    ['<p>3*4*5</p>', '3*4*5', false],
    ['<p>木方 4 * 9 * 300</p>', '木方 4 * 9 * 300', false],
    ['<p>钢管 48 *3.5* 100根</p>', '钢管 48 *3.5* 100根', false],
    ['<p>长 *宽* 高</p>', '长 *宽* 高', true],
    ['<p><strong>粗</strong> **粗**</p>', '粗 **粗**', false],
    ['<p><span class="mention" data-id="1">@a</span> **粗**</p>', '@a **粗**', false],
    ['', '**粗**', false],
  ])('%s is sent as Markdown: %#', (html, plain, expected) => {
    expect(isMarkdownFormat(html, plain)).toBe(expected)
  })
})
