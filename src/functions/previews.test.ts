import DOMPurify from 'dompurify'
import { describe, expect, test, vi } from 'vitest'
import { formatTextMsg, getTextImagesInfo } from './html'
import { isMarkdownFormat, loadPlainMarkdown, MarkdownConver } from './markdown'
import { withoutMarks } from './markdown/plain'
import { getMsgSimpleDesc, getMsgTextPreview } from './previews'

vi.mock('@/settings', () => ({ planURL: 'https://plan.example' }))

const text = (html: string) => ({ type: 'text', msg: { text: html } })
const picture = { type: 'file', msg: { type: 'img', thumb: '{{RemoteURL}}a.png', width: 80, height: 40 } }

describe('one line for a message', () => {
  test.each([
    [text('<p>你好&nbsp;&lt;b&gt; &amp;lt;</p>'), '你好 <b> &lt;'],
    [text('<img class="emoticon" alt="微笑" src="a"><img class="browse" src="b">'), '[微笑][图片]'],
    [text('<img class="emoticon" src="a">'), '[动画表情]'],
    [picture, '[图片]'],
    [{ type: 'file', msg: { type: 'file', ext: 'mp4' } }, '[视频]'],
    [{ type: 'file', msg: { type: 'file', ext: 'pdf', name: '图纸 & 说明.pdf' } }, '[文件] 图纸 & 说明.pdf'],
    [{ type: 'vote', msg: { text: '<p>加班？</p>' } }, '[投票]加班？'],
    [{ type: 'tag', msg: { action: 'add', data: picture } }, '[标注] [图片]'],
    [{ type: 'todo', msg: { action: 'done', data: text('你好') } }, '[完成] 你好'],
    [{ type: 'todo', msg: {} }, '[未知的消息]'],
    [{ type: 'notice', msg: { notice: '' } }, '[未知的消息]'],
    [undefined, ''],
  ])('%j reads %s', (message, line) => expect(getMsgSimpleDesc(message)).toBe(line))

  test.each(['![', '<', '<img ', '<a b="', '[a]('])('a text full of %s holds up no phone', (sign) => {
    const long = sign.repeat(200_000 / sign.length)
    const start = performance.now()
    getMsgSimpleDesc(text(long))
    getMsgSimpleDesc({ type: 'text', msg: { type: 'md', text: long } })
    formatTextMsg(long, 7)
    expect(performance.now() - start).toBeLessThan(1000)
  })

  test('with pictures it is markup in which nothing but the pictures is a tag', () => {
    const sized = '<img class="browse" src="{{RemoteURL}}a.png" width="400" height="200">'
    const line = getMsgTextPreview(`<p>1 &lt; 2</p>${sized}${sized.replace('400', '100')}`, 'small')
    const pictures = ['40px;height:20px', '20px;height:40px'].map(
      (size) => `<img class="small" src="https://plan.example/a.png" style="width:${size}">`,
    )
    expect(line).toBe(`1 &lt; 2${pictures[0]}${pictures[1]}`)
    expect(DOMPurify.sanitize(line).match(/style=/g)).toHaveLength(2)
    const quoted = `<img class="browse" src='x" onerror="alert(1)'>`
    expect(getMsgTextPreview(quoted, 'small')).toBe(
      '<img class="small" src="x&quot; onerror=&quot;alert(1)">',
    )
    const named = { type: 'file', msg: { name: '<img src=x onerror=alert(1)>' } }
    expect(getMsgSimpleDesc(named, 'small')).toBe('[文件] &lt;img src=x onerror=alert(1)&gt;')
  })

  test('Markdown loses its marks even before its renderer is there', async () => {
    const answer = { type: 'text', msg: { type: 'md', text: '## 结论\n**塔吊** 见 [日志](/a) <b>' } }
    expect(getMsgSimpleDesc(answer)).toBe('结论\n塔吊 见 日志 <b>')
    await loadPlainMarkdown()
    expect(getMsgSimpleDesc(answer)).toBe('结论\n塔吊 见 日志 <b>')
  })
})

describe('the text of a message', () => {
  test.each([
    [
      '见 https://a.example/x?y=1&z',
      '见 <a href="https://a.example/x?y=1&z" target="_blank" rel="noopener">https://a.example/x?y=1&z</a>',
    ],
    [
      '<p>&quot;https://a.example/x&quot;, http://b.example.</p>',
      '<p>&quot;<a href="https://a.example/x" target="_blank" rel="noopener">https://a.example/x</a>&quot;, ' +
        '<a href="http://b.example" target="_blank" rel="noopener">http://b.example</a>.</p>',
    ],
    [
      '<a href="https://a.example">https://a.example</a>',
      '<a href="https://a.example">https://a.example</a>',
    ],
    ['<p></p>\n \n\n你', '<p><br/></p>\n\n你'],
    ['<span class="mention user" data-id="7">@我</span>', '<span class="mention me" data-id="7">@我</span>'],
    ['<img src="a">', '<div class="no-size-image-box"><img src="a"></div>'],
    [`<p>a</p>${'<br>'.repeat(25)}<p>b<br><br></p>`, '<p>a</p><br><br><p>b<br><br></p>'],
    [`a${'<p><br></p>'.repeat(25)}`, 'a<p><br/></p><p><br/></p>'],
  ])('%s', (html, shown) => expect(formatTextMsg(html, 7)).toBe(shown))

  test('its pictures fit the chat and keep their own size', () => {
    const shown = formatTextMsg('<img src="{{RemoteURL}}a.png" width="1000" height="500">', 7)
    expect(shown).toContain('style="width:220px;height:110px"')
    expect(getTextImagesInfo(`${shown}<img src='b'>`)).toEqual([
      { src: 'https://plan.example/a.png', width: 1000, height: 500 },
      { src: 'b', width: -1, height: -1 },
    ])
  })
})

test.each(['\n', ' \n', '$a', '$$\n', '\\(', '\n\\[', '\\(a\\)'])(
  '100 KB of %j hold up nobody who reads them',
  async (mark) => {
    await MarkdownConver('$a$')
    const text = mark.repeat(100_000 / mark.length)
    const start = performance.now()
    await MarkdownConver(text)
    getMsgSimpleDesc({ type: 'text', msg: { type: 'md', text } })
    withoutMarks(text)
    // Usually 30 ms; what looks through all of the text at each mark takes several seconds.
    expect(performance.now() - start).toBeLessThan(1000)
  },
)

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
