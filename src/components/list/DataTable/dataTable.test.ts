/*
 * Checks widthsOf at its limits, and for texts that mix wide and narrow signs.
 */
import { expect, test } from 'vitest'
import { widthsOf } from './columns'

test('a column is as wide as its texts, within limits', () => {
  const long = { name: '青禾筑工建设集团有限公司松江科创园二标段项目部' }
  const text = ({ name }: typeof long) => name
  const widths = widthsOf(
    [
      { title: '名称', text },
      { title: '数', total: '1' },
      { title: '所属任务' },
      { title: '金额', total: '1234567890.5' },
      { title: '1830×915×15' },
      { title: '单位', text },
      { title: '单位', text, width: 300 },
    ],
    [long],
  )
  // '1830×915×15' counts 9 × 0.62 + 2 = 7.58, times 14 is 107 rounded up, and 26 of padding make
  // 133.
  expect(widths).toEqual([150, 64, 82, 131, 133, 240, 300])
})
