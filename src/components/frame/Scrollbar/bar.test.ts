/*
 * Checks where thumbOf puts the thumb; content that fits divides 0 by 0 there, which has to come
 * out as 0.
 */
import { expect, test } from 'vitest'
import { thumbOf } from './bar'

test.each([
  ['half of it', [100, 200, 50], { length: 50, start: 25 }],
  ['content that fits', [100, 100, 0], { length: 100, start: 0 }],
  ['very long content', [100, 100_000, 99_900], { length: 20, start: 80 }],
] as const)('the thumb shows %s', (_what, [visible, whole, offset], thumb) => {
  expect(thumbOf(visible, whole, offset, 20)).toEqual(thumb)
})
