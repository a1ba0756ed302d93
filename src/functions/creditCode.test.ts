import { expect, test } from 'vitest'
import { creditCodeIn, isCreditCode } from './creditCode'

test.each([
  ['the check value 0', '0'.repeat(18), true],
  ['a wrong last character', `${'0'.repeat(17)}1`, false],
  ['letters and digits', '91990106MA2K4XQ373', true],
  ['a lower-case letter', '91990106ma2K4XQ373', false],
  ['a letter that the codes leave out', '91990106MA2K4XQ3O3', false],
  ['a letter among the six digits', '9199010AMA2K4XQ373', false],
  ['17 characters', '0'.repeat(17), false],
  ['nothing', '', false],
])('a credit code with %s', (_what, code, valid) => {
  expect(isCreditCode(code)).toBe(valid)
})

test('a code is read from what somebody typed or copied', () => {
  expect(creditCodeIn(' 91990106 ma2k4xq373\n')).toBe('91990106MA2K4XQ373')
})
