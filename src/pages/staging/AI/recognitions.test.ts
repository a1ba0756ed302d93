import { expect, test } from 'vitest'
import { labelOf, shownCounts } from './recognitions'

test('what was never seen is left out, but for helmets and vests', () => {
  const counts = [
    { Key: '正常', Value: 5 },
    { Key: '未佩戴安全帽', Value: 0 },
    { Key: '未穿反光衣', Value: '0' },
    { Key: '抽烟', Value: '0' },
    { Key: '打手机', Value: 2 },
  ]
  expect(shownCounts(counts).map(({ Key }) => Key)).toEqual(['未佩戴安全帽', '未穿反光衣', '打手机'])
})

test('a day is told by its hours, several by their dates', () => {
  expect(labelOf('2026-05-01 08:00:00')).toBe('08:00')
  expect(labelOf('2026-05-01')).toBe('2026-05-01')
  expect(labelOf(null)).toBe('')
})
