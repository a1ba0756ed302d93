import { expect, test } from 'vitest'
import type { FormField } from '@/utils/api/formConf'
import { keptMoment, shownMoment } from './moments'

const field = (format: string, qvKey = 'datePicker'): FormField => ({ __config__: { qvKey }, format })
const moment = new Date(2024, 4, 3, 8, 5, 9)

test.each([
  ['yyyy', '2024', new Date(2024, 0, 1)],
  ['YYYY-MM', '2024-05', new Date(2024, 4, 1)],
  ['yyyy-MM-dd', '2024-05-03', new Date(2024, 4, 3)],
  ['YYYY-MM-DD HH:mm', '2024-05-03 08:05', new Date(2024, 4, 3, 8, 5)],
  ['dd.MM.', '2024-05-03 08:05:09', moment],
])('a date in the format %s is read as %s and kept as its beginning', (format, text, kept) => {
  expect(shownMoment(moment.getTime(), field(format))).toBe(text)
  expect(keptMoment(text, field(format))).toBe(kept.getTime())
})

test.each([
  ['08:30:15', 'HH:mm', '08:30'],
  ['08:30:15', 'HH:mm:ss', '08:30:15'],
  ['08:30', 'yyyy-MM-dd HH:mm:ss', '08:30'],
  ['', 'HH:mm', ''],
])('the time %s in the format %s is read as %s', (value, format, text) =>
  expect(shownMoment(value, field(format, 'timePicker'))).toBe(text),
)
