/*
 * Checks the formatting helpers with tables of input and expected text, then Base64 as a round
 * trip and parameters against a record. Dates are built from local parts, so the expected texts
 * hold in whatever time zone the tests run.
 */
import { expect, test } from 'vitest'
import { base64, getAmountChinese, getParamList, handelFormat, toDate, toFileSize } from './qv'

const march = new Date(2024, 2, 5, 8, 7, 6)

// The text ending in 'Z' still gives 08:07, because its fraction and zone are cut off and the rest
// is read as local time. A time of 0 counts as no value.
test.each([
  [march, undefined, '2024-03-05 08:07:06'],
  [march.getTime(), 'yyyy/M/d', '2024/3/5'],
  ['2024-03-05T08:07:06.123Z', 'MM/dd HH:mm', '03/05 08:07'],
  [`/Date(${march.getTime()})/`, 'yy q', '24 1'],
  [new Date(2024, 10, 1), 'q', '4'],
  [0, undefined, ''],
  ['', undefined, ''],
])('%s by the pattern %s is %s', (value, pattern, text) => expect(toDate(value, pattern)).toBe(text))

test('the formats of fields have patterns, others have none', () => {
  expect(['YYYY-MM-DD HH:mm', 'HH:mm', 'MM/dd'].map(handelFormat)).toEqual([
    'yyyy-MM-dd HH:mm',
    'HH:mm',
    undefined,
  ])
})

// In 10_001_000 the second group begins with a digit in its thousands place, so no 零 is written
// before it. In 100_000_001 the middle group is four zeros and loses its 万, and the last 1 gets a
// single 零.
test.each([
  ['', ''],
  ['abc.d', '数字较大溢出'],
  ['0.00', '零元整'],
  [10, '壹拾元整'],
  [100, '壹佰元整'],
  [1001, '壹仟零壹元整'],
  [10_010_000, '壹仟零壹万元整'],
  [10_001_000, '壹仟万壹仟元整'],
  [100_000_001, '壹亿零壹元整'],
  [0.5, '伍角'],
  ['0.10', '壹角'],
  [1.05, '壹元伍分'],
  [1000.01, '壹仟元壹分'],
  [-12.3, '负数壹拾贰元叁角'],
  [1234.5678, '壹仟贰佰叁拾肆元伍角陆分柒厘捌毫'],
  ['1234567890123456', '数字较大溢出'],
  [1e21, '数字较大溢出'],
])('the amount %s in words is %s', (value, words) => expect(getAmountChinese(value)).toBe(words))

test.each([
  [0, ''],
  [1023, '1023.00 字节'],
  [1536, '1.50 KB'],
  [5 * 1024 ** 3, '5.00 GB'],
])('%d bytes are %s', (bytes, text) => expect(toFileSize(bytes)).toBe(text))

test('a query comes back from Base64 as it was', () => {
  const text = '{"formTitle":"详情🏗"}'
  // Escaping turns '+', '/' and '=' into percent codes, so only word characters and '%' remain.
  expect(base64.encode(text)).toMatch(/^[\w%]+$/)
  expect(base64.decode(base64.encode(text))).toBe(text)
  expect(base64.decode(base64.encode(text, false), false)).toBe(text)
  expect(base64.decode('')).toBe('')
})

test('parameters are filled from the record, and 0 and false are values', () => {
  const list = [
    { sourceType: 1, relationField: 'count', defaultValue: 'old' },
    { sourceType: 1, relationField: 'missing', defaultValue: 'old' },
    { sourceType: 4, relationField: '@formId' },
    { sourceType: 2, defaultValue: 'fixed' },
  ]
  const values = (record?: Record<string, unknown>) =>
    getParamList(list, record).map(({ defaultValue }) => defaultValue)
  expect(values({ id: 'r1', count: 0 })).toEqual([0, '', 'r1', 'fixed'])
  expect(values()).toEqual(['old', 'old', '', 'fixed'])
})
