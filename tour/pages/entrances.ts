/*
 * Lists stops for the vehicle entrance and the AI camera pages, from plain visits to steps that
 * search by plate, scroll down or narrow the records by type.
 */
import { top, type Stop } from '../stop.ts'

export default [
  { path: 'pages/staging/vehicle/index' },
  {
    path: 'pages/staging/vehicle/index',
    about: 'down to its end',
    steps: (phone) => top(phone).getByText('实时人员抓拍记录').scrollIntoViewIfNeeded(),
  },
  {
    path: 'pages/staging/vehicle/realRecordingList',
    about: 'of one vehicle',
    // Only part of the plate is typed: 10K2 must still find 10K24, possibly in several records,
    // hence first().
    steps: async (phone) => {
      await top(phone).getByPlaceholder('请输入车牌号查询').fill('10K2')
      await top(phone).getByText('10K24').first().waitFor()
    },
  },
  { path: 'pages/staging/vehicle/personneAlllList' },
  { path: 'pages/staging/vehicle/carRecordList' },
  { path: 'pages/staging/AI/index' },
  {
    path: 'pages/staging/AI/index',
    about: 'leads to all records',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '全部' }).tap()
      await top(phone).getByRole('button', { name: '全部类型' }).tap()
      await phone.getByRole('option', { name: '抽烟' }).tap()
    },
  },
] satisfies Stop[]
