/*
 * Lists the stops for the assistant: conversations, scheduled tasks and charts over the full
 * screen. The queries are put together when the module loads, from the conversations and schedules
 * of the tour's server and from a small table of attendance made here. `chat` and `fullScreen`
 * build the stops that differ only in title, query or steps. Steps that ask a question wait for
 * words of the answer.
 */
import { conversations } from '../../server/site/assistant.ts'
import { schedules } from '../../server/site/assistantPushes.ts'
import { top, type Stop } from '../stop.ts'

/**
 * Taken by position, so the order in which the server holds its conversations decides which is
 * which.
 */
const [clerk, monitoring] = conversations.values()
const chat = (about: string, query: object, steps?: Stop['steps']): Stop => ({
  path: 'pages/aiChat/Information',
  about,
  query: { ...query },
  steps,
})

/**
 * The company's name grows by one character a row, from four to the whole eight, for labels of
 * different lengths. Workers run from 18 to 46 in steps of 7, as texts.
 */
const days = ['周一', '周二', '周三', '周四', '周五'].map((day, index) => ({
  day,
  company: `${'青禾筑工建设集团'.slice(0, 4 + index)}有限公司`,
  team: index % 2 ? '木工班' : '钢筋班',
  workers: String(18 + 7 * index),
}))
/**
 * `value` names the key of a row and `name` is the label. The bar chart gets both axes swapped.
 */
const x = { name: '日期', value: 'day' }
const y = { name: '出勤人数', value: 'workers' }

/**
 * Shows the five days unless given other rows. The table brings 500, which repeat the five under a
 * new day: index 7 takes the row of 周三 and calls it 第8天.
 */
const fullScreen = (about: string, chartJson: object, sqlResult: readonly object[] = days): Stop => ({
  path: 'pages/aiChat/components/fullScreenView',
  query: { chartJson, sqlResult },
  about,
})

/**
 * The latest message that carries a result, or undefined if there is none.
 */
const answer = clerk?.said.filter(({ sqlResult }) => sqlResult).at(-1)
const [schedule] = schedules.values()
const delivery = schedule?.deliveries[0]
/**
 * The fallback keeps `JSON.parse` from throwing while the module loads, which would take the other
 * stops along.
 */
const recordInfoJson = JSON.parse(schedule?.recordInfoJson ?? '{}') as object

export default [
  { path: 'pages/aiChat/index' },
  {
    path: 'pages/aiChat/index',
    about: 'a new conversation',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '新建对话' }).click()
      await phone.getByRole('dialog').getByText('AI安全员').click()
      await top(phone).getByText('快速提问').waitFor()
      await top(phone).getByText('塔吊的最近一次数据').click()
      // This answer gets 40 seconds of its own instead of the usual limit.
      await top(phone).getByText('windSpeed').waitFor({ timeout: 40_000 })
    },
  },
  {
    path: 'pages/aiChat/components/rawData',
    query: { roleId: 1, conversationType: 0, data: answer },
  },
  {
    path: 'pages/aiChat/components/addTask',
    query: { queryId: answer?.id, content: answer?.content },
  },
  {
    path: 'pages/ai/list',
    steps: (phone) => top(phone).getByText('进度顾问').waitFor(),
  },
  {
    path: 'pages/ai/index',
    query: { conversationId: 47_001, conversationName: '进度顾问' },
    steps: async (phone) => {
      // The earlier conversation has to be there before the question is asked. `last` picks one of
      // several matches, as a locator that must be single would throw.
      await top(phone).getByText('重新提问').last().waitFor()
      await top(phone).getByLabel('问题').fill('近7天出勤人数')
      await top(phone).getByRole('button', { name: '发送' }).click()
      await top(phone).getByText('今天已有').last().waitFor()
    },
  },
  {
    path: 'pages/ai/list',
    about: 'a role',
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '新建对话' }).click()
      await top(phone).getByRole('button', { name: '安全顾问' }).waitFor()
    },
  },
  { path: 'pages/staging/scheduledTask/index' },
  {
    path: 'pages/staging/scheduledTask/List',
    query: { data: schedule },
    steps: async (phone) => {
      await top(phone).getByText('共推送').waitFor()
      await top(phone).getByRole('button', { name: '修改' }).click()
      await phone.getByRole('dialog').getByText('已选择').waitFor()
    },
  },
  {
    path: 'pages/staging/scheduledTask/Details',
    query: {
      data: { ...delivery, recordInfoJson, result: delivery?.recordInfo },
      tempInfo: schedule?.recordInfoJson,
      recordInfoData: delivery?.recordInfoData,
    },
  },
  chat('with figures', { id: clerk?.id, roleId: 1, title: 'AI资料员' }, (phone) =>
    top(phone).getByText('全屏查看').last().waitFor(),
  ),
  chat('a question', { id: clerk?.id, roleId: 1, title: 'AI资料员' }, async (phone) => {
    await top(phone).getByLabel('问题').fill('塔吊现在的载重')
    await top(phone).getByRole('button', { name: '发送' }).click()
    await top(phone).getByText('没有超载').last().waitFor()
  }),
  chat('monitoring', { id: monitoring?.id, roleId: 2, title: 'AI监控', conversationType: 1, unreadCount: 2 }),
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
