import { expect, test } from 'vitest'
import type { DialogMessage, WordChainEntry } from '@/store/modules/plan'
import { hasDoubles, joined, sendable, shownIn, withOwn } from './chain'

const line = (id: number, text: string, userId = 8): WordChainEntry => ({ id, text, userId, type: 'text' })
const example = { ...line(1, '例'), type: 'case' } as const
const chain = (id: number, ...list: WordChainEntry[]) =>
  ({ id, dialogId: 1, userId: 8, type: 'word-chain', msg: { uuid: 'a', list } }) satisfies DialogMessage

test('whoever joins an older message gets every line once, in its newest wording', () => {
  const first = chain(1, example, line(2, '甲 1'))
  const second = chain(2, example, line(2, '甲 2'), line(3, '乙'))
  const third = chain(3, line(2, '甲 3'), line(4, ' '))
  const fourth = chain(4)
  const texts = (message: DialogMessage<'word-chain'>) =>
    joined(message, [first, second, third]).map(({ text }) => text)
  expect([texts(first), texts(third), texts(fourth)]).toEqual([
    ['例', '甲 3', '乙'],
    ['甲 3', '乙'],
    ['甲 3', '乙'],
  ])
})

test('of two who joined at the same moment, the newest message shows both', () => {
  const first = chain(1, line(1, '甲'))
  const both = [first, chain(2, line(1, '甲'), line(2, '乙')), chain(3, line(1, '甲'), line(3, '丙'))]
  const texts = both.map((message) => shownIn(message, both).map(({ text }) => text))
  expect(texts).toEqual([['甲'], ['甲', '乙'], ['甲', '丙', '乙']])
})

test.each([
  ['while others join who knew the old one', '甲1份 甲3份 乙1份 丙1份', ['1份', '3份', '3份', '3份']],
  ['on a phone that has nothing from before', '甲3份 乙1份', ['3份', '3份']],
  ['on a phone that missed it', '甲1份 … 乙3份', ['1份', '3份']],
  ['when it was emptied', '甲1份 甲 乙1份', ['1份', undefined, undefined]],
])('what 甲 said last in a line of theirs stands %s', (_when, said, shown) => {
  const all = said.split(' ').flatMap(([who, ...words], at) => {
    const message = chain(at + 1, line(1, words.join(''), '甲'.charCodeAt(0)))
    return who === '…' ? [] : { ...message, userId: who!.charCodeAt(0), prevId: at }
  })
  expect(all.map((message) => shownIn(message, all)[0]?.text)).toEqual(shown)
})

test('who joined meanwhile goes along with what somebody has written, and an emptied line stays empty', () => {
  const known = [line(1, '甲'), line(2, '乙'), line(3, '丙')]
  const all = withOwn(known, [line(1, ''), line(4, '丁'), line(5, '')])
  expect(sendable(all, known).map(({ text }) => text)).toEqual(['', '乙', '丙', '丁'])
})

test('an empty example and repeated lines are not sent', () => {
  const lines = [{ ...example, text: '' }, line(2, '甲'), line(3, '甲'), line(4, '乙')]
  expect(hasDoubles(lines)).toBe(true)
  expect(sendable(lines).map(({ id }) => id)).toEqual([2, 4])
})
