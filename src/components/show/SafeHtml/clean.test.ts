// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { loadClean } from './clean'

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
])('%s does not pass', async (_what, html, left) => {
  expect((await loadClean())(html)).toBe(left)
})
