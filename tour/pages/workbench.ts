import { top, type Stop } from '../stop.ts'

export default [
  { path: 'pages/staging/index', as: 'worker', about: 'a worker' },
  { path: 'pages/staging/index', as: 'visitor', about: 'a guest' },
  {
    path: 'pages/staging/index',
    as: 'newcomer',
    about: 'without a project',
    steps: async (phone) => {
      await top(phone).getByText('扫码进场').click()
      await phone.getByText('立即认证').waitFor()
    },
  },
  {
    path: 'pages/staging/index',
    as: 'clerk',
    about: 'a search',
    steps: async (phone) => {
      await top(phone).getByPlaceholder('请输入关键词搜索').fill('随手')
      await top(phone).getByRole('option', { name: '随手拍' }).waitFor()
    },
  },
  {
    path: 'pages/staging/commonly/index',
    steps: async (phone) => {
      // Held and let go again, a tile stays.
      await top(phone).getByRole('button', { name: '移除塔吊监控' }).click({ delay: 600 })
      await top(phone).getByRole('button', { name: '移除塔吊监控' }).waitFor()
      await top(phone).getByRole('button', { name: '移除视频监控' }).click()
      await top(phone).getByRole('button', { name: '添加视频监控' }).waitFor()
    },
  },
] satisfies Stop[]
