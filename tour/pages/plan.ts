import { top, type Stop } from '../stop.ts'

export default [
  {
    path: 'pages/plan/index',
    about: 'a plan is added',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '新建计划' }).click()
      const form = top(phone).getByRole('dialog', { name: '新建计划' })
      await form.getByRole('textbox').fill('装饰装修计划')
      await form.getByRole('button', { name: '添加' }).click()
      await top(phone).getByRole('button', { name: '装饰装修计划' }).waitFor()
    },
  },
  { path: 'pages/plan/index', as: 'newcomer', about: 'not verified' },
  { path: 'pages/plan/index', as: 'visitor', about: 'a guest' },
  { path: 'pages/plan/noticeBoard/index', as: 'worker' },
] satisfies Stop[]
