// @vitest-environment jsdom
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { isHeavy, loadClean } from './clean'
import { ownLooks } from './looks'

test.each([
  ['a script', '好<script>alert(1)</script>', '好'],
  ['a handler', '<img src="a.png" onerror="alert(1)">', '<img src="a.png">'],
  ['an address that runs', '<a href="javascript:alert(1)">看</a>', '<a>看</a>'],
  ['a form', '<form action="https://x.example"><input name="p">登录</form>', '登录'],
  [
    'styles for the page',
    '<p style="color: red">红</p><style>*{display:none}</style>',
    '<p style="color: red">红</p>',
  ],
  [
    'what holds up a phone',
    '<p style="filter: blur(500px); text-transform: uppercase; background-image: url(//x.example/a)">慢</p>',
    '<p style="text-transform: uppercase;">慢</p>',
  ],
  [
    'a grid of a million lines',
    '<p style="color: red; display: grid; grid: repeat(9999, 1px) / repeat(9999, 1px)">慢</p>',
    '<p style="color: red;">慢</p>',
  ],
  ['a sound that nobody began', '<audio src="a.mp3" autoplay></audio>', '<audio src="a.mp3"></audio>'],
  [
    'a formula that leads away',
    '<math><mi href="https://x.example">x</mi></math>',
    '<math><mi>x</mi></math>',
  ],
  ['a sign written as its number', '好&#769;', '好\u0301'],
  ['a sign written as its name', '好&tdot;', '好\u20DB'],
  ['a sign that is none', '好\0', '好'],
])('%s does not pass', async (_what, html, left) => {
  expect((await loadClean()).kept(html)).toBe(left)
})

test.each([
  '<p style="text-align:justify;text-indent:21.0pt;line-height:150%;word-break:break-all">字</p>',
  '<table style="border-collapse:collapse;width:414.8pt;margin-left:-5pt"><tbody><tr style="height:20pt;page-break-inside:avoid"><td rowspan="300" style="border:solid windowtext 1.0pt;padding:0cm 5.4pt;vertical-align:middle">格</td></tr></tbody></table>',
  '<section style="display:flex;flex-flow:row;justify-content:center;box-shadow:#000 0 0 5px;background-color:red">块</section>',
  `<ul style="list-style-type:'☐ '"><li style="letter-spacing:2em;margin-top:20px;font-family:Pacifico">项</li></ul>`,
])('a record keeps what editors write: %s', async (html) => {
  expect((await loadClean()).kept(html)).toBe(html)
})

test.each([
  ['boxes that stretch', 'display: flex', 8],
  ['plain boxes', 'color: red', 80],
])('of %s within each other, as many stand as a browser lays out at once', async (_what, style, most) => {
  const box = `<div style="${style}">`
  const nested = (count: number) => `${box.repeat(count)}字${'</div>'.repeat(count)}`
  const { kept } = await loadClean()
  expect(kept(nested(400))).toBe(nested(most))
})

test.each([
  [
    'the looks of the app',
    '<a class="van-button mention badge" data-v-1a2b="">付款</a>',
    '<a class="mention">付款</a>',
  ],
  [
    'a height that no screen has',
    '<p style="height: 99999px; width: 50%;">高</p>',
    '<p style="width: 50%;">高</p>',
  ],
  [
    'endless lines',
    '<p style="line-height: 9999; border-radius: 9999px;">高</p>',
    '<p style="border-radius: 9999px;">高</p>',
  ],
  ['a huge picture', '<img src="a.png" height="999999">', '<img src="a.png">'],
])('a record keeps %s, but no screen shows it', async (_what, html, left) => {
  const { kept, shown } = await loadClean()
  expect([kept(html), shown(html)]).toEqual([html, left])
})

test('every look that templates share is known as one of the app', () => {
  const base = readFileSync('src/styles/base.css', 'utf8')
  const classes = [...base.matchAll(/^\s*\.([\w-]+)/gm)].map(([, name = '']) => name)
  expect(classes.length).toBeGreaterThan(10)
  expect(classes.filter((name) => !ownLooks.test(name))).toEqual([])
})

test.each([
  [
    '<p><span class="mention user" data-id="7">@周工</span> 看 <a href="https://x.example">这里</a></p>',
    false,
  ],
  ['<p>看 <img src="a.png"></p>', true],
  ['<p style="color: red">红</p>', true],
  ['<svg></svg>', true],
])('%s may be heavy: %s', (html, heavy) => {
  expect(isHeavy(html)).toBe(heavy)
})
