import { expect, test } from 'vitest'
import { emojiOfKind, findEmoji, kinds } from './emoji'

test('every kind has its signs, and a search finds them by Chinese words', () => {
  expect(kinds.filter(({ letter }) => emojiOfKind(letter).length < 50)).toEqual([])
  expect(emojiOfKind('p')[0]?.sign).toBe('😀')
  expect(findEmoji('赞成').map(({ sign }) => sign)).toContain('👍')
  expect(findEmoji(' ')).toEqual([])
})
