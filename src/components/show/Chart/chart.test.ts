/*
 * Checks what the chart helpers hand to the drawing library, without drawing anything: tooltip
 * elements, normalised points, the end of the value axis and shortened legend lines.
 */
import { expect, test } from 'vitest'
import { optionOf, sliceLine, tipOf, type ChartData } from './option'

const style = {
  width: 330,
  scale: 1,
  font: 'sans-serif',
  text: '#000',
  soft: '#555',
  line: '#eee',
  surface: '#fff',
}
const told = { seriesName: '<img src=x onerror=alert(1)>', name: '<b>木工</b>', value: 12, color: '#5470c6' }

test('names from a server stay text under the finger', () => {
  const chart: ChartData = { kind: 'column', series: [], unit: '个' }
  // The second point's '-' is not a number, so it gets no line; the heading comes from the first
  // point.
  const tip = tipOf([told, { ...told, value: '-' }], chart)
  expect(tip.querySelector('img, b')).toBeNull()
  expect([...tip.children].map(({ textContent }) => textContent)).toEqual([
    '<b>木工</b>',
    '<img src=x onerror=alert(1)>: 12个',
  ])

  const own = tipOf(told, { ...chart, kind: 'pie', tip: ({ name, value }) => `人数${name}: ${value}人` })
  expect(own.textContent).toBe('人数<b>木工</b>: 12人')
})

test('values arrive as numbers, texts or not at all, some with a name or a colour of their own', () => {
  const { series } = optionOf(
    {
      kind: 'line',
      categories: ['周一', '周二', '周三', '周四'],
      series: [{ data: [3, '4.5', null, { name: '今天', value: 0, color: '#ee6666' }] }],
    },
    style,
  )
  expect(series).toMatchObject([
    {
      data: [
        { name: '周一', value: 3 },
        { name: '周二', value: 4.5 },
        { name: '周三', value: '-' },
        { name: '今天', value: 0, itemStyle: { color: '#ee6666' } },
      ],
    },
  ])
})

test.each([
  ['few alarms', [0, 2, 5], undefined, 5],
  ['many alarms', [0, 2, 6], undefined, undefined],
  ['temperatures', [1.5, 2], undefined, undefined],
  ['an end of its own', [0, 2], 7, 7],
])('the value axis ends where it is read best: %s', (_values, data, max, end) => {
  // Only whole, non-negative values up to 5 fix the end at 5; a single 6 or 1.5 leaves it to the
  // library, and a given `max` wins.
  expect(optionOf({ kind: 'line', series: [{ data }], max }, style).yAxis).toMatchObject({ max: end })
})

test('where a ring has little room its names are cut, never its numbers', () => {
  // The count takes 50.5 of 120, leaving 69.5; less 13 for the ellipsis, four letters of 13 fit
  // (52) and five don't.
  expect(sliceLine('青禾筑工建设集团\n1234人', 120)).toBe('青禾筑工… 1234人')
  expect(sliceLine('30-40岁\n12个', 94)).toBe('30-40岁 12个')
})
