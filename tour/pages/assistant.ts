import type { Stop } from '../stop.ts'

const days = ['周一', '周二', '周三', '周四', '周五'].map((day, index) => ({
  day,
  company: `${'青禾筑工建设集团'.slice(0, 4 + index)}有限公司`,
  team: index % 2 ? '木工班' : '钢筋班',
  workers: String(18 + 7 * index),
}))
const x = { name: '日期', value: 'day' }
const y = { name: '出勤人数', value: 'workers' }

const fullScreen = (about: string, chartJson: object, sqlResult: readonly object[] = days): Stop => ({
  path: 'pages/aiChat/components/fullScreenView',
  query: { chartJson, sqlResult },
  about,
})

export default [
  ...['column', 'bar', 'line'].map((type) =>
    fullScreen(type, { type, title: '本周出勤', axis: type === 'bar' ? { x: y, y: x } : { x, y } }),
  ),
  fullScreen('pie', {
    type: 'pie',
    title: '各单位出勤',
    axis: { series: { name: '单位', value: 'company' }, y },
  }),
  fullScreen(
    'table',
    {
      type: 'table',
      columns: [x, { name: '单位', value: 'company' }, { name: '班组', value: 'team' }, y],
    },
    Array.from({ length: 500 }, (_, index) => ({ ...days[index % 5], day: `第${index + 1}天` })),
  ),
] satisfies Stop[]
