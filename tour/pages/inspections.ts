import { top, type Stop } from '../stop.ts'

export default [
  {
    path: 'pages/applications/quality/index',
    about: 'narrowed and scrolled to its end',
    steps: async (phone) => {
      const page = top(phone)
      await page.getByRole('button', { name: '全部状态' }).click()
      await phone.getByRole('option', { name: '待整改' }).click()
      await page.getByPlaceholder('请输入检查人姓名').fill('周')
      await page.getByText('陈铁柱 于').first().waitFor({ state: 'hidden' })
      await page.locator('.end').scrollIntoViewIfNeeded()
      await page.getByText('没有更多了').waitFor()
    },
  },
  { path: 'pages/applications/quality/index' },
  { path: 'pages/applications/secure/index', as: 'worker' },
  {
    path: 'pages/applications/secure/index',
    about: 'nothing found',
    steps: async (phone) => {
      await top(phone).getByPlaceholder('请输入检查人姓名').fill('没有这个人')
      await top(phone).getByText('暂无数据').waitFor()
    },
  },
] satisfies Stop[]
