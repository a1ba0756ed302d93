import { top, type Stop } from '../stop.ts'

export default [
  {
    path: 'pages/recruit/person/allType/index',
    steps: async (phone) => {
      const picker = top(phone)
      await picker.getByRole('button', { name: '钢筋工', exact: true }).tap()
      await picker.getByRole('button', { name: '机电安装' }).tap()
      await picker.getByText('请输入工种检索').tap()
      await phone.getByRole('searchbox').fill('司机')
      await phone.getByRole('button', { name: '塔吊司机' }).tap()
      await picker.getByText('(2/5)').waitFor()
      await phone.waitForTimeout(700)
    },
  },
  {
    path: 'pages/recruit/person/allType/search',
    steps: (phone) => top(phone).getByRole('searchbox').fill('司机'),
  },
  { path: 'pages/recruit/person/gps/index' },
  {
    path: 'pages/recruit/person/gps/deatil',
    query: { longitude: 120.15, latitude: 30.33, address: '沈半路128号' },
    steps: (phone) => top(phone).getByText('拱墅区').waitFor(),
  },
] satisfies Stop[]
