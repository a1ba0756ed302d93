import { expect, test } from 'vitest'
import { grouped, settled, stepped, typed } from './numbers'

test.each([
  ['a minus counts only in front', '-1-2', {}, '-12'],
  ['letters, signs and a second point go', 'a1,2b.3.4', {}, '12.34'],
  ['a point of a Chinese keyboard is one', '3。5', {}, '3.5'],
  ['more decimals than allowed are cut', '3.14159', { places: 2 }, '3.14'],
  ['without decimals there is no point', '12.7', { places: 0 }, '12'],
  ['minus and point are no digits', '-1234567890.12', { digits: 10 }, '-1234567890.'],
  ['a number can be begun', '-', {}, '-'],
])('while it is typed, %s', (_case, text, limits, kept) => {
  expect(typed(text, limits)).toBe(kept)
})

test.each([
  ['nothing stays nothing', '', { min: 5 }, ''],
  ['a lone minus is nothing', '-', {}, ''],
  ['too little becomes the least', '1', { min: 5 }, '5'],
  ['too much becomes the most', '99', { max: 50 }, '50'],
  ['it has its decimals', '12', { precision: 2 }, '12.00'],
  ['a design can ask for no more decimals than there are', '12', { precision: 300 }, '12.000000000000000'],
  ['it is rounded', '1234.567', { precision: 2 }, '1234.57'],
  ['what was typed keeps its zeros', '12.50', {}, '12.50'],
  ['half a number is made whole', '-.', {}, ''],
  ['a missing zero is added', '.5', {}, '0.5'],
  ['zeros in front go', '-0850.50', {}, '-850.50'],
  ['a lone zero stays', '00', {}, '0'],
  ['a large bound is written in digits', '9e30', { max: 999999999999999 }, '999999999999999'],
])('once it is left, %s', (_case, text, limits, number) => {
  expect(settled(text, limits)).toBe(number)
})

test('steps leave no crumbs, and stop at the bounds', () => {
  expect([stepped('0.1', 0.2), stepped('', -1), stepped('9.5', 1, { max: 10 })]).toEqual(['0.3', '-1', '10'])
})

test('thousands are grouped, decimals are not', () => {
  expect([grouped('-1234567.8912'), grouped('999')]).toEqual(['-1,234,567.8912', '999'])
})
