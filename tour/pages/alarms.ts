/*
 * Lists the stops for to-dos and alarm records. One handles a to-do from the list to its new
 * state, another goes from an alarm to the to-do that belongs to it.
 */
import { addPhoto, top, type Stop } from '../stop.ts'

export default [
  { path: 'pages/PendingTasks/index' },
  {
    path: 'pages/PendingTasks/index',
    about: 'handled, and refused after a while',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '待处理' }).first().tap()
      await top(phone).getByText('补齐东侧围墙').tap()
      // Sent without a description first, so the form has to ask for one.
      await top(phone).getByText('提交', { exact: true }).tap()
      await top(phone).getByText('请输入处理描述').waitFor()
      await addPhoto(phone)
      await top(phone).getByPlaceholder('请填写处理情况描述').fill('三处警示牌已经补齐')
      await top(phone).getByText('提交', { exact: true }).tap()
      // Once sent, the to-do is looked for under another state, where its description must show.
      await top(phone).getByRole('button', { name: '待审批' }).first().tap()
      await top(phone).getByText('补齐东侧围墙').tap()
      await top(phone).getByText('三处警示牌已经补齐').waitFor()
    },
  },
  {
    path: 'pages/PendingTasks/alarmRecord',
    about: 'leads to its to-do',
    steps: async (phone) => {
      await top(phone).locator('.card', { hasText: '待办' }).first().tap()
      await top(phone)
        .getByText(/去处理|查看待办/)
        .tap()
      await top(phone).getByText('审批情况').waitFor()
    },
  },
  { path: 'pages/PendingTasks/alarmRecord' },
] satisfies Stop[]
