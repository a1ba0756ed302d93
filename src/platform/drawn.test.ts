import { expect, test } from 'vitest'
import { h } from 'vue'
import { createApp } from './drawn'

const accents = '\u0301'.repeat(200)
const few = '\u0301'.repeat(30)

test.each([
  ['a text', h('p', `a${accents}b`), `<p>a${few}b</p>`],
  ['a text beside others', h('p', [`a${accents}`, h('br')]), `<p>a${few}<br></p>`],
  ['tones of skin', h('p', '👷' + '🏽'.repeat(99)), `<p>👷${'🏽'.repeat(30)}</p>`],
  [
    'a text with marks, also between the signs',
    h('p', { innerHTML: `a${few}<b title="<a>">${accents}c</b>${few}` }),
    `<p>a${few}<b title="<a>">c</b>${few}</p>`,
  ],
  ['words of many letters with accents', h('p', 'é̂'.repeat(99)), `<p>${'é̂'.repeat(99)}</p>`],
])('no letter carries more signs than any language has: %s', (_what, node, html) => {
  const place = document.createElement('div')
  createApp({ render: () => node }).mount(place)
  expect(place.innerHTML.replaceAll('&lt;a&gt;', '<a>')).toBe(html)
})

test('what a field sends back stays as it was written', () => {
  const place = document.createElement('div')
  createApp({ render: () => h('textarea', { value: accents }) }).mount(place)
  expect(place.querySelector('textarea')?.value).toBe(accents)
})
