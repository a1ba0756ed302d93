import '../../server/site/messaging.ts'
import { taskOf, tasks } from '../../server/site/messagingPlans.ts'
import { top, type Stop } from '../stop.ts'

const task = [...tasks.values()].find(({ name }) => name === '五层模板支设')!
const { id: taskId, planId } = task

export default [
  { path: 'pages/news/task/details', query: { detailInfoId: taskId } },
  {
    path: 'pages/news/task/details',
    query: { detailInfoId: taskId },
    as: 'worker',
    about: 'another step',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '更多' }).click()
      const sheet = phone.getByRole('dialog', { name: '任务状态' })
      await sheet.getByText('待验收').click()
      await top(phone).getByText('待验收').first().waitFor()
    },
  },
  { path: 'pages/news/task/components/taskInfoTop', query: { detailInfoId: taskId } },
  { path: 'pages/news/calendar/index', as: 'worker' },
  { path: 'pages/news/task/index', query: { currentTab: 3 }, about: 'what should have ended' },
  {
    path: 'pages/news/task/index',
    query: { planId },
    about: 'of a plan',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '更多' }).click()
      await phone.getByText('权限设置').click()
      await phone.getByRole('dialog').getByText('移动任务').waitFor()
    },
  },
  {
    path: 'pages/news/task/addTask',
    query: { data: { planId } },
    steps: async (phone) => {
      const form = top(phone)
      await form.getByPlaceholder('请输入任务标题...').fill('六层模板支设')
      await form.getByPlaceholder('+ 输入子任务(回车进行添加)...').fill('弹线放样')
      await form.getByPlaceholder('+ 输入子任务(回车进行添加)...').press('Enter')
      await form.getByLabel(/^列表/).click()
      await phone.getByRole('dialog').getByText('三号楼').click()
      await form.getByRole('button', { name: '提交' }).click()
      await phone.getByText('新增成功').waitFor()
    },
  },
  { path: 'pages/news/task/components/association', query: { relevance: true } },
  { path: 'pages/news/task/edit', query: { data: taskOf(task, 1001) } },
  {
    path: 'pages/plan/task/components/statistics',
    query: { data: { projectId: '2001', planId: 'all_task' } },
  },
  { path: 'pages/news/task/resourceStatistics', query: { planId, taskId } },
  {
    path: 'pages/news/task/resourceAllocation',
    query: { taskId, taskResourceList: taskOf(task, 1001).taskResourceList },
  },
  { path: 'pages/news/task/resourceAllocations' },
  { path: 'pages/news/task/rescourceConfig' },
  { path: 'pages/news/task/addNewResoureConfig' },
] satisfies Stop[]
