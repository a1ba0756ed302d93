// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { fromMarkup, isPlain, mentionSign, toMarkup } from './markup'

const ann = mentionSign({ id: 8, name: '郑海波' })

test('typed signs of HTML and line breaks stay as they are', () => {
  const text = 'a < b & "c"\n\n  好 '
  const html = toMarkup({ text, signs: [] })
  expect(html).toBe('<p>a &lt; b &amp; &quot;c&quot;\n\n  好 </p>')
  expect(fromMarkup(html).text).toBe(text)
  expect(toMarkup({ text: ' \n ', signs: [] })).toBe('')
})

test('a mention goes out as one, unless its sign was deleted', () => {
  expect(toMarkup({ text: '@郑海波 请看', signs: [ann] })).toBe(`<p>${ann.markup} 请看</p>`)
  expect(toMarkup({ text: '@郑海 请看', signs: [ann] })).toBe('<p>@郑海 请看</p>')
})

test('an edited message loses neither its mentions nor its pictures', () => {
  const picture = '<img class="browse" src="{{RemoteURL}}/a.jpg" width="40" height="30">'
  const html = `<p><span class="mention user" data-id="8">@郑海波</span> 这里漏水</p><p><br></p><p>${picture}请修</p>`
  const written = fromMarkup(html)
  expect(written.text).toBe('@郑海波 这里漏水\n\n[图片]请修')
  expect(toMarkup({ ...written, text: written.text.replace('请修', '请今天修') })).toBe(
    `<p>${ann.markup} 这里漏水\n\n${picture}请今天修</p>`,
  )
})

test.each([
  ['<p>一<br>二 <a href="https://a.example">看</a></p>', true],
  ['<p><span class="mention user" data-id="8">@郑海波</span></p>', true],
  ['<ul><li>一</li></ul>', false],
  ['<table><tr><td>一</td></tr></table>', false],
  ['<p><strong>重要</strong></p>', false],
])('whether the box can hold it: %s', (html, fits) => {
  expect(isPlain(html)).toBe(fits)
})
