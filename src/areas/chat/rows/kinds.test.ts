import { expect, test } from 'vitest'
import {
  chainLines,
  emojiCount,
  frameOf,
  isPictorial,
  meetingNumber,
  voiceTime,
  voiceWidth,
  voteResults,
} from './kinds'

test.each([
  [1000, 500, '220px', '110px'],
  [300, 600, '110px', '220px'],
  [100, 80, '100px', '80px'],
])('a picture of %i × %i fits into the message', (width, height, ...sides) => {
  expect(Object.values(frameOf({ width, height }) ?? {})).toEqual(sides)
})

test('a voice message tells its length', () => {
  expect([400, 36_000, 65_000].map(voiceTime)).toEqual(['1″', '36″', '1:5″'])
  expect([400, 36_000, 65_000].map(voiceWidth)).toEqual([52, 230, 230])
  expect(['123456789', '12345'].map(meetingNumber)).toEqual(['123 456 789', '12345'])
})

test('a long word chain folds and keeps its last line', () => {
  const entries = ['例', '一', '二', '三', '四', ''].map((text, id) => ({
    id,
    text,
    type: id ? ('text' as const) : ('case' as const),
  }))
  const texts = (lines: { text: string }[]) => lines.map(({ text }) => text).join('')
  const folded = chainLines(entries, false)
  expect([texts(folded.before), folded.after]).toEqual(['例一二', [{ text: '四', number: 4 }]])
  expect(texts(chainLines(entries, true).before)).toBe('例一二三四')
  expect(chainLines(entries.slice(0, 4), false).isFolded).toBe(false)
})

test('the results of a vote count whoever chose an option', () => {
  const votes = [
    { userId: 1, votes: ['5'] },
    { userId: 2, votes: [6] },
    { userId: 3, votes: [6] },
  ]
  const list = [5, 6, 7].map((id) => ({ id, text: '' }))
  expect(voteResults({ list, votes }).map(({ voters, share }) => [voters.length, share])).toEqual([
    [1, '33.33'],
    [2, '66.67'],
    [0, '0.00'],
  ])
})

test.each([
  ['<p>😀</p>', 1, true],
  ['<p>😀 😀😀</p>', 3, true],
  ['<p>😀😀😀😀</p>', 0, false],
  ['<p>好😀</p>', 0, false],
  ['<img class="emoticon" src="a.png"/>', 0, true],
  ['<img class="emoticon" src="a.png"/>好', 0, false],
])('emoji alone are large, and have no bubble, nor has a sticker: %s', (html, count, isBare) => {
  expect([emojiCount(html), isPictorial(html)]).toEqual([count, isBare])
})
