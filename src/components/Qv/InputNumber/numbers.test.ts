import { expect, test } from 'vitest'
import type { FormField } from '@/utils/api/formConf'
import { keptNumber, shownNumber } from './numbers'

const field = (settings: Partial<FormField> = {}): FormField => ({
  __config__: { qvKey: 'inputNumber' },
  ...settings,
})

test.each([
  ['12.50', {}, '12.50'],
  ['12.50', { controls: true }, 12.5],
  ['12.', {}, 12],
  ['-3.50', {}, -3.5],
  ['0', {}, 0],
  ['-', {}, ''],
  ['', {}, ''],
])('%j is kept with %o as %j', (text, settings, kept) => expect(keptNumber(text, field(settings))).toBe(kept))

test.each([
  ['1234567.5', { thousands: true }, true, '1,234,567.5'],
  [12, { precision: 2 }, true, '12.00'],
  [12, { precision: 2 }, false, '12'],
  [99, { max: 50 }, true, '50'],
  [-5, { min: 0, max: 0 }, true, '-5'],
  [0, {}, false, '0'],
  ['待定', { thousands: true }, true, '待定'],
  [null, {}, true, ''],
])('%j is read with %o, bound: %s, as %s', (value, settings, bound, text) =>
  expect(shownNumber(value, field(settings), bound)).toBe(text),
)
