import DOMPurify from 'dompurify'
import { describe, expect, test, vi } from 'vitest'
import { formatTextMsg } from '@/functions/html'
import { MarkdownConver } from '@/functions/markdown'
import { loadPlainMarkdown, withoutMarks } from '@/functions/markdown/plain'
import { getMsgSimpleDesc, getMsgTextPreview } from './previews'

vi.mock('@/settings', () => ({ planURL: 'https://plan.example' }))

const text = (html: string) => ({ type: 'text', msg: { text: html } })
const picture = { type: 'file', msg: { type: 'img', thumb: '{{RemoteURL}}a.png', width: 80, height: 40 } }

/** Time of the processor, in milliseconds: others may keep it busy as well. */
const worked = () => process.cpuUsage().user / 1000

describe('one line for a message', () => {
  test.each([
    [text('<p>你好&nbsp;&lt;b&gt; &amp;lt;</p>'), '你好 <b> &lt;'],
    [text('<img class="emoticon" alt="微笑" src="a"><img class="browse" src="b">'), '[微笑][图片]'],
    [text('<img class="emoticon" src="a">'), '[动画表情]'],
    [{ type: 'emoticon', msg: { text: '<img class="emoticon" alt="微笑">' } }, '[微笑]'],
    [{ type: 'balloon', msg: {} }, '[未知的消息]'],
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
    const start = worked()
    getMsgSimpleDesc(text(long))
    getMsgSimpleDesc({ type: 'text', msg: { type: 'md', text: long } })
    formatTextMsg(long, 7)
    expect(worked() - start).toBeLessThan(1000)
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
    expect(withoutMarks('## 风险\n| 照片 | 等级 |\n| --- | :-: |\n| 1 | **高** |\n')).toBe(
      '风险\n照片　等级\n1　高\n',
    )
  })
})

test.each(['\n', ' \n', '$a', '$$\n', '\\(', '\n\\[', '\\(a\\)'])(
  '100 KB of %j hold up nobody who reads them',
  async (mark) => {
    await MarkdownConver('$a$')
    const text = mark.repeat(100_000 / mark.length)
    const start = worked()
    await MarkdownConver(text)
    getMsgSimpleDesc({ type: 'text', msg: { type: 'md', text } })
    withoutMarks(text)
    // Usually 30 ms; what looks through all of the text at each mark takes several seconds.
    expect(worked() - start).toBeLessThan(1000)
  },
)
