/*
 * Checks the texts of single values, and the choice of fields that a search then looks through.
 */
import { expect, test } from 'vitest'
import { columnsOf, searched, valueText } from './rawData'

const area = { name: '面积', value: 'measure_area' }
const money = { name: '投资', value: 'investment_amount' }
const name = { name: '名称', value: 'name' }

test('each value has its unit, and what is missing says so', () => {
  const row = { measure_area: 1200, investment_amount: '', name: 0 }
  expect([area, money, name].map((field) => valueText(row, field))).toEqual(['1200㎡', '暂无', '暂无'])
  // A missing area keeps its unit, while a missing investment above stands without one.
  expect(valueText({}, area)).toBe('暂无㎡')
  expect(valueText({ investment_amount: 3 }, money)).toBe('3万元')
})

test('a chart has the fields of its axes, and a search reads no others', () => {
  const columns = columnsOf({ type: 'pie', axis: { series: name, y: money } })
  expect(columns).toEqual([money, name])
  const rows = [{ name: 'Tower A', other: 'b' }, { name: 'Tower B' }]
  // The words are sought as one piece, and the "b" under `other` doesn't count because that field
  // is no column.
  expect(searched(rows, columns, 'r b')).toEqual([rows[1]])
  expect(searched(rows, columns, '  ')).toBe(rows)
})
