import { expect, test } from 'vitest'
import { digitsIn, isPhoneNumber } from './phones'

test.each(['154 0000 0003', '+86 154-0000-0003', ' 15400000003\n'])('%j is a phone number', (pasted) => {
  expect(isPhoneNumber(digitsIn(pasted))).toBe(true)
})
