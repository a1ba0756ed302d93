import '../../server/site/messaging.ts'
import { conversations } from '../../server/site/messagingDialogs.ts'
import { top, type Stop } from '../stop.ts'

const [dialogId] = conversations.keys()

export default [
  {
    path: 'pages/news/index',
    about: 'pin a conversation',
    steps: async (phone) => {
      const row = top(phone).getByRole('listitem').filter({ hasText: '工地小助手' })
      await row.getByRole('button').click({ button: 'right' })
      await phone.getByRole('button', { name: '置顶' }).click()
      await row.getByLabel('已置顶').waitFor()
    },
  },
  {
    path: 'pages/news/index',
    about: 'search',
    steps: async (phone) => {
      await top(phone).getByPlaceholder('搜索').fill('塔吊')
      await top(phone).getByText('力矩限位').first().waitFor()
    },
  },
  {
    path: 'pages/news/index',
    about: 'marked messages',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '更多筛选' }).click()
      await phone.getByRole('dialog').getByText('标注').click()
      await top(phone).getByText('请周工确认整改方案').waitFor()
    },
  },
  { path: 'pages/news/index', as: 'nobody', about: 'signed out' },
  { path: 'pages/news/index', as: 'newcomer', about: 'not verified' },
  {
    path: 'pages/news/index',
    as: 'worker',
    about: 'leads to the chat',
    steps: async (phone) => {
      await top(phone).getByRole('listitem').first().getByRole('button').click()
      await top(phone).getByRole('button', { name: '返回' }).waitFor()
    },
  },
  { path: 'pages/news/DialogWrapper/index', query: { data: { dialogId } } },
] satisfies Stop[]
