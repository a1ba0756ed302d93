import { top, type Stop } from '../stop.ts'

const tags = [
  {
    name: '紧急程度',
    labelList: [
      { name: '加急', color: '#d92d32' },
      { name: '普通', color: '#0e8043' },
    ],
  },
  { name: '用途', labelList: [{ name: '施工', color: '#1c6fdc' }] },
]

export default [
  { path: 'pages_examine/index' },
  { path: 'pages_examine/list', query: { by: 'my' } },
  { path: 'pages_examine/list', query: { by: 'examine' }, about: 'to decide' },
  { path: 'pages_examine/mackList' },
  { path: 'pages_examine/my', query: { categoryId: 5, title: '付款' } },
  { path: 'pages_examine/my', query: { categoryId: 5, title: '付款', relevance: true }, about: 'for a task' },
  ...[1, 2, 4, 5, 6, 7].map((examineId) => ({
    path: 'pages_examine/add',
    query: { examineId, title: '审批' },
    about: `kind ${examineId}`,
  })),
  {
    path: 'pages_examine/selectList/user',
    query: { title: '选择抄送人' },
    about: 'a search loses nobody',
    steps: async (phone) => {
      const page = top(phone)
      const first = page.getByRole('checkbox', { name: '周建国' })
      await first.click()
      await page.getByPlaceholder('请输入关键字').fill('林晓')
      await first.waitFor({ state: 'hidden' })
      await page.getByRole('checkbox', { name: '林晓' }).click()
      await page.getByText('已选择：2人').waitFor()
    },
  },
  {
    path: 'pages_examine/selectList/user',
    query: { maxlength: 1, list: [{ userId: 1002, nickname: '林晓' }] },
    about: 'one of those that a step allows',
  },
  {
    path: 'pages_examine/selectList/options',
    query: {
      title: '选择印章',
      maxlength: 1,
      list: ['公章', '项目章'].map((label) => ({ label, value: label })),
      defaultVal: [{ label: '项目章', value: '项目章' }],
    },
  },
  { path: 'pages_examine/selectList/tag', query: { title: '选择标签', list: tags } },
] satisfies Stop[]
