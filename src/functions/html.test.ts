import { describe, expect, test, vi } from 'vitest'
import { beginningOf, formatTextMsg, getTextImagesInfo } from './html'

vi.mock('@/settings', () => ({ planURL: 'https://plan.example' }))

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

test.each([
  ['<p>一二</p>', '<p>一'],
  ['<p>😀😀', '<p>'],
  ['<b>一', '<b>一'],
  ['<p><b>一</b></p>', '<p>'],
])('the beginning of %s cuts no tag and no sign', (html, beginning) => {
  expect(beginningOf(html, 4)).toBe(beginning)
})
