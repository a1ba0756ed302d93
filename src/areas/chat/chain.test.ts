import { expect, test } from 'vitest'
import type { DialogMessage, WordChainEntry } from '@/store/modules/plan'
import { hasDoubles, joined, sendable, shownIn, withOwn } from './chain'

const line = (id: number, text: string, type: 'case' | 'text' = 'text'): WordChainEntry => ({
  id,
  text,
  type,
})
const chain = (id: number, ...list: WordChainEntry[]) =>
  ({ id, dialogId: 1, userId: 8, type: 'word-chain', msg: { uuid: 'a', list } }) satisfies DialogMessage

test('whoever joins an older message gets every line once, in its newest wording', () => {
  const first = chain(1, line(1, '例', 'case'), line(2, '甲 1'))
  const second = chain(2, line(1, '例', 'case'), line(2, '甲 2'), line(3, '乙'))
  const third = chain(3, line(2, '甲 3'), line(4, ' '))
  const fourth = chain(4)
  const texts = (message: DialogMessage<'word-chain'>) =>
    joined(message, [third, first, second]).map(({ text }) => text)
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

test('who joined meanwhile goes along with what somebody has written, and an emptied line stays empty', () => {
  const known = [line(1, '甲'), line(2, '乙'), line(3, '丙')]
  const all = withOwn(known, [line(1, ''), line(4, '丁'), line(5, '')])
  expect(sendable(all, known).map(({ text }) => text)).toEqual(['', '乙', '丙', '丁'])
})

test('an empty example and repeated lines are not sent', () => {
  const lines = [line(1, '', 'case'), line(2, '甲'), line(3, '甲'), line(4, '乙')]
  expect(hasDoubles(lines)).toBe(true)
  expect(sendable(lines).map(({ id }) => id)).toEqual([2, 4])
})
