/*
 * Checks how counts are shortened and which picture addresses are read from text.
 */
import { expect, test } from 'vitest'
import { graceNumber, picturesIn } from './posts'

// Rounding follows the stored binary number: 1.25 is exact and goes up, 1.15 lies slightly below
// and goes down.
test.each([
  [0, '0'],
  [999, '999'],
  [1000, '1.0k'],
  [1250, '1.3k'],
  [1150, '1.1k'],
  [9999, '10.0k'],
  [10_000, '1.0w'],
  ['99999', '10.0w'],
  [100_000, '10w+'],
  [undefined, ''],
])('%s likes read %s', (count, text) => expect(graceNumber(count)).toBe(text))

test.each([
  ['["a.png","b.png"]', ['a.png', 'b.png']],
  ['[]', []],
  ['a.png', []],
  ['{"a":1}', []],
  [null, []],
])('the pictures in %s', (text, pictures) => expect(picturesIn(text)).toEqual(pictures))
