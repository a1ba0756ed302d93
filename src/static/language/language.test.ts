import { expect, test } from 'vitest'
import { $L } from '.'
import { key } from './key'
import { zh } from './zh'

test('every text has its own place in the language, and shows as written', () => {
  expect(Object.values(key).sort((a, b) => a - b)).toEqual(zh.map((_, place) => place))
  expect(['替换', '别的'].map($L)).toEqual(['替换', '别的'])
})
