/*
 * Describes the site diary as a short form of four fields, with one sample record for each entry
 * in days.
 */
import { choices, field, required, rowButton } from '../design.ts'
import type { Model } from '../models.ts'
import { newRecord } from '../modelRecords.ts'
import { ago } from '../time.ts'

const days: [weather: string, workers: number, work: string][] = [
  ['晴', 86, '3号楼七层梁板钢筋绑扎，1号楼砌筑至五层。'],
  ['多云', 91, '3号楼七层模板验收，地下车库防水卷材铺贴。'],
  ['小雨', 42, '上午停工两小时，室内机电管线预埋。'],
]

/**
 * It names no columns, so configOf derives them from the fields, and the textarea is let in
 * although other long kinds are not.
 */
export default {
  id: 'diary',
  fullName: '施工日志',
  webType: 2,
  form: {
    fields: [
      field('datePicker', 'day', '日期', {
        format: 'yyyy-MM-dd',
        config: { required: true, defaultCurrent: true },
      }),
      field('select', 'weather', '天气', choices('晴', '多云', '小雨', '大风')),
      field('inputNumber', 'workers', '出勤人数', { min: 0, addonAfter: '人' }),
      field('textarea', 'work', '施工内容', required),
    ],
  },
  // A tap on a day corrects it.
  list: { columnBtnsList: [rowButton('edit', '编辑'), rowButton('remove', '删除')] },
  records: days.map(([weather, workers, work], index) => {
    // The first entry is one day old, the second two. The day is stored as local midnight in
    // milliseconds, while newRecord gets the moment itself.
    const at = ago({ days: index + 1 })
    return newRecord({ day: new Date(at).setHours(0, 0, 0, 0), weather, workers, work }, '1009', at)
  }),
} satisfies Model
