import { expect, test } from 'vitest'
import type { ChartData, ChartPoint } from '@/components/show/Chart/option'
import { universalChartConverter, type ChartJson } from './answerData'

const day = { name: '日期', value: 'day' }
const workers = { name: '出勤人数', value: 'workers' }
const rows = [{ day: '周一', workers: '18' }, { day: '周二', workers: 25 }, { day: '周三' }]
const convert = (chartJson: ChartJson) => universalChartConverter(chartJson, rows) as ChartData
const point = { series: '', name: '周二', value: 25, index: 1 } satisfies ChartPoint

test.each<[type: string | undefined, axis: ChartJson['axis'], chart: Partial<ChartData>, series: string]>([
  ['column', { x: day, y: workers }, { kind: 'column', xName: '日期', yName: '出勤人数' }, '本周'],
  ['scatter', { x: day, y: workers }, { kind: 'column' }, '本周'],
  [undefined, { x: day, y: workers }, { kind: 'column' }, '本周'],
  ['bar', { x: workers, y: day }, { kind: 'bar', xName: '出勤人数', yName: '日期' }, '日期'],
  ['line', { x: day, y: workers }, { kind: 'line' }, '出勤人数'],
  ['pie', { series: day, y: workers }, { kind: 'ring' }, '出勤人数'],
])('an answer of type %s', (type, axis, chart, name) => {
  expect(convert({ type, title: '本周', axis })).toMatchObject({
    ...chart,
    title: '本周',
    categories: ['周一', '周二', '周三'],
    series: [{ name, data: ['18', 25, undefined] }],
  })
})

test('the words under the finger name what is counted, and only people are people', () => {
  const tip = (type: string, axis: ChartJson['axis']) => convert({ type, title: '本周', axis }).tip?.(point)
  expect(tip('column', { x: day, y: workers })).toBe('出勤人数: 25')
  expect(tip('pie', { series: day, y: workers })).toBe('出勤人数周二: 25人')
  expect(tip('pie', { series: day, y: { name: '报警', value: 'workers' } })).toBe('报警周二: 25')
})

test('a table has its columns and rows as they came, a chart without its axes is none', () => {
  expect(universalChartConverter({ type: 'table', columns: [day] }, rows)).toEqual({
    columns: [day],
    tableData: rows,
  })
  expect(() => convert({ type: 'line', axis: { x: day } })).toThrow()
})
