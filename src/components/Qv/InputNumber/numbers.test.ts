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
  ['1234567.5', { thousands: true }, '1,234,567.5'],
  [12, { precision: 2 }, '12.00'],
  [99, { max: 50 }, '99'],
  [0, {}, '0'],
  ['待定', { thousands: true }, '待定'],
  [null, {}, ''],
])('%j is read with %o as %s', (value, settings, text) => expect(shownNumber(value, settings)).toBe(text))
