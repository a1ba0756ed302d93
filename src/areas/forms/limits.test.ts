/*
 * Checks the bounds that `limitsOf` derives from a field's rules, and the values that `currentOf`
 * gives a new field. Both get the same fixed `now`, so no result depends on the day of the run.
 * Other fields are read from a small record, where an unknown name gives undefined and so stands
 * for an empty field.
 */
import { expect, test } from 'vitest'
import type { FieldConfig } from '@/utils/api/formConf'
import { currentOf, type Profile } from './defaults'
import { limitsOf } from './limits'

/**
 * Months count from 0, so this is 15 May. The 20 seconds show whether a result keeps or drops
 * them.
 */
const now = new Date(2026, 4, 15, 8, 30, 20).getTime()
/**
 * Same time of day as `now`, because shifting by days or months changes only the date.
 */
const at = (...parts: [number, number, number]) => new Date(...parts, 8, 30, 20).getTime()
const others: Record<string, unknown> = { day: at(2026, 4, 20), time: '08:30' }

const limit = (qvKey: string, config: Partial<FieldConfig>, format?: string) =>
  limitsOf({ format, __config__: { qvKey, ...config } }, now, (name) => others[name])

/**
 * Only the start rule is switched on, so the end stays open in these cases: 0 for dates, 23:59:59
 * for times.
 */
const from = (startTimeType: number, more: Partial<FieldConfig> = {}) => ({
  startTimeRule: true,
  startTimeType,
  ...more,
})

test.each<[string, Partial<FieldConfig>, number]>([
  ['a fixed day', from(1, { startTimeValue: '1000' }), 1000],
  ['that of another field', from(2, { startRelationField: 'day' }), at(2026, 4, 20)],
  ['none while that is empty', from(2, { startRelationField: 'missing' }), 0],
  ['now', from(3), now],
  ['two months ago', from(4, { startTimeValue: 2, startTimeTarget: 2 }), at(2026, 2, 15)],
  ['in three days', from(5, { startTimeValue: 3, startTimeTarget: 3 }), at(2026, 4, 18)],
  ['none without the rule', { startTimeType: 3 }, 0],
])('a date begins at: %s', (_what, config, moment) =>
  expect(limit('datePicker', config)).toEqual({ startTime: moment, endTime: 0 }),
)

// Type 3 with "HH:mm" sets the seconds to 00, while a shifted time keeps its 20. Nine hours before
// 08:30:20 falls on the day before, so the bound stops at midnight.
test.each<[string, Partial<FieldConfig>, string]>([
  ['a fixed time', from(1, { startTimeValue: '07:15' }), '07:15:00'],
  ['that of another field', from(2, { startRelationField: 'time' }), '08:30:00'],
  ['the whole day while that is empty', from(2, { startRelationField: 'missing' }), '00:00:00'],
  ['now', from(3), '08:30:00'],
  ['an hour ago', from(4, { startTimeValue: 1, startTimeTarget: 1 }), '07:30:20'],
  ['no earlier than midnight', from(4, { startTimeValue: 9, startTimeTarget: 1 }), '00:00:00'],
])('a time begins at: %s', (_what, config, time) =>
  expect(limit('timePicker', config, 'HH:mm')).toEqual({ startTime: time, endTime: '23:59:59' }),
)

test('a time ends with the day', () => {
  // Twenty hours after 08:30:20 is 04:30:20 on the next day, which is cut to the last second of
  // this one.
  const config = { endTimeRule: true, endTimeType: 5, endTimeValue: 20, endTimeTarget: 1 }
  expect(limit('timePicker', config).endTime).toBe('23:59:59')
})

const me: Profile = {
  userId: 7,
  organizeIdList: ['c', 'd'],
  departmentId: 'd',
  positionIds: [{ id: 'p' }, { id: 'q' }],
  roleIds: ['r'],
}
// Dates are cut to the precision of their format: "yyyy" gives 1 January. An organisation is a
// whole path, so a multiple field holds a list of paths.
test.each<[string, string | undefined, unknown, unknown]>([
  ['datePicker', 'yyyy', new Date(2026, 0, 1).getTime(), undefined],
  ['datePicker', 'YYYY-MM-DD', new Date(2026, 4, 15).getTime(), undefined],
  ['datePicker', 'yyyy-MM-dd HH:mm', new Date(2026, 4, 15, 8, 30).getTime(), undefined],
  ['timePicker', 'HH:mm', '08:30', undefined],
  ['organizeSelect', undefined, ['c', 'd'], [['c', 'd']]],
  ['depSelect', undefined, 'd', ['d']],
  ['posSelect', undefined, 'p', ['p', 'q']],
  ['roleSelect', undefined, 'r', ['r']],
  ['groupSelect', undefined, undefined, undefined],
  ['usersSelect', undefined, '7--user', ['7--user']],
])('a new %s (%s) begins with what is current', (qvKey, format, one, several) => {
  const field = { format, __config__: { qvKey } }
  expect(currentOf(field, me, now)).toEqual(one)
  // Rows with a format are checked as single fields only, so their last column is not read.
  if (!format) expect(currentOf({ ...field, multiple: true }, me, now)).toEqual(several)
})
