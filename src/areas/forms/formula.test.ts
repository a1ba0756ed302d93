/*
 * Turns formulas written as text into the token list that `calculate` takes, with field kinds and
 * raw values served from one table. The first cases cover operator order, signs, rounding and null
 * results; the second ones cover moments counted in a unit.
 */
import { expect, test } from 'vitest'
import type { FormField } from '@/utils/api/formConf'
import { calculate } from './formula'

const hour = 3_600_000
const fields: Record<string, [kind: string, ...values: unknown[]]> = {
  price: ['inputNumber', '12.50'],
  none: ['inputNumber', undefined],
  word: ['input', '三'],
  'rows.amount': ['inputNumber', 10, '', '5'],
  start: ['datePicker', Date.UTC(2026, 4, 1)],
  end: ['datePicker', Date.UTC(2026, 4, 2) + 6 * hour],
  open: ['datePicker', ''],
  from: ['timePicker', '08:30'],
  to: ['timePicker', '17:00:00'],
}

/** Letters are fields, the rest stands for itself. */
function result(formula: string, settings: Partial<FormField> = {}, qvKey = 'calculate') {
  // Digits come out singly, so "12.5" arrives as "1", "2", ".", "5" and `calculate` has to join
  // them.
  const expression = (formula.match(/[a-z.]+|\S/gi) ?? []).map((part) =>
    /[a-z]/i.test(part) ? { __vModel__: part } : part,
  )
  return calculate({ expression, ...settings, __config__: { qvKey } }, (name) => {
    const [kind, ...values] = fields[name]!
    return { kind, values }
  })
}

// Halves go away from zero: 2.5 gives 3, -2.5 gives -3. An undefined precision falls back to 0
// decimals.
test.each<[string, number | null, precision?: number]>([
  ['2+3×4', 14],
  ['(2+3)×4', 20],
  ['8-3-2', 3],
  ['8÷4÷2', 1],
  ['12.5×2', 25],
  ['-5', -5],
  ['3×-2+1', -5],
  ['-(2+3)×2', -10],
  ['price×2+none', 25],
  ['rows.amount', 15],
  ['2.5', 3],
  ['-2.5', -3],
  ['1.005', 1, 2],
  ['1.50', 1.5, 2],
  ['1÷0', null],
  ['word+1', null],
  ['2+', null],
  ['', null],
])('%s is %s', (formula, number, precision) => expect(result(formula, { precision })).toBe(number))

// Moments are divided by the unit before the arithmetic, so a bare 1 is one day: 30 hours are
// 1.25, less 1 is 0.25.
test.each<[string, string, number | null]>([
  ['end-start', '天', 1.25],
  ['(end-start)×8', '天', 10],
  ['end-start-1', '天', 0.25],
  ['to-from', '时', 8.5],
  ['to-from', '分', 510],
  ['end-open', '天', null],
  ['end-start', '周', null],
])('%s in %s is %s', (formula, addonAfter, number) =>
  expect(result(formula, { addonAfter, precision: 2 }, 'dateCalculate')).toBe(number),
)
