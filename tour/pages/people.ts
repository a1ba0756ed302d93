import { personOf } from '../../server/site/people.ts'
import { top, type Stop } from '../stop.ts'

const carpenter = {
  userName: '陈铁柱',
  workType: '木工',
  companyName: '梧桐木作建筑劳务有限公司',
  headPic: '',
  idCard: personOf(1003)?.idCardNo,
}

export default [
  { path: 'pages/staging/realname/index' },
  {
    path: 'pages/staging/realname/index',
    query: { Identify: 'false' },
    as: 'worker',
    about: 'own days',
    steps: async (phone) => {
      await top(phone).getByText('月报统计').tap()
      await top(phone).getByRole('button', { name: '上个月' }).tap()
      await top(phone).getByRole('button', { name: /打卡/ }).first().tap()
      await top(phone).getByText('| 人脸识别 |').last().waitFor()
    },
  },
  { path: 'pages/staging/realname/realAttendance/index' },
  {
    path: 'pages/staging/realname/realAttendance/Number',
    steps: (phone) => top(phone).getByRole('button', { name: '近30天' }).tap(),
  },
  {
    path: 'pages/staging/realname/realAttendance/Day',
    about: 'leads to the days of one',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '清除日期' }).tap()
      await top(phone).getByText('累计到岗').first().tap()
      await top(phone).getByText('正常考勤').waitFor()
    },
  },
  {
    path: 'pages/staging/realname/realAttendance/DaysDetail',
    query: { data: carpenter },
    steps: (phone) => top(phone).getByRole('button', { name: '上个月' }).tap(),
  },
] satisfies Stop[]
