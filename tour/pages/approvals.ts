/*
 * Lists the stops for approvals: the lists, the forms, the details, the decision and the pages
 * that pick people, options or tags. Most stops only open a page with a query, while those with
 * steps check a rule of the page, such as a tick that stays or a field that is required. The
 * queries name records by fixed ids, except for the record of a form, which is looked up in the
 * server's own data.
 */
import { approvals } from '../../server/site/approvals.ts'
import '../../server/site/recordApprovals.ts'
import { top, type Stop } from '../stop.ts'

/**
 * Looked up once, when this module loads, after the server modules imported above have run. Some
 * approvals have no `record`, hence the question mark.
 */
const check = approvals.find(({ record }) => record?.formId === 'machineCheck')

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
  {
    path: 'pages_examine/my',
    query: { categoryId: 5, title: '付款', relevance: true },
    about: 'a look at an approval takes no tick away',
    // The tick is set first, then the text of an approval opens its details. Back in the list, a
    // ticked box must still be there.
    steps: async (phone) => {
      await top(phone).getByRole('checkbox').first().click()
      await top(phone).getByText('十月份混凝土货款').click()
      await top(phone).getByText('付款信息').waitFor()
      await top(phone).getByLabel('返回').click()
      await top(phone).getByRole('checkbox', { checked: true }).waitFor()
    },
  },
  ...[1, 2, 4, 5, 6, 7].map((examineId) => ({
    path: 'pages_examine/add',
    query: { examineId, title: '审批' },
    about: `kind ${examineId}`,
  })),
  {
    path: 'pages_examine/add',
    query: { examineId: 2, title: '请假' },
    about: 'more days ask for more people',
    // Five days bring the leader's step and two take it away. The order matters: a wait for
    // something hidden passes at once if it was never shown, so the heading has to appear first.
    steps: async (phone) => {
      const leader = top(phone).getByRole('heading', { name: '公司领导' })
      await top(phone).getByPlaceholder('请输入天数').fill('5')
      await leader.waitFor()
      await top(phone).getByPlaceholder('请输入天数').fill('2')
      await leader.waitFor({ state: 'hidden' })
    },
  },
  { path: 'pages_examine/detail', query: { id: 30009 } },
  { path: 'pages_examine/detail', query: { id: 30004 }, about: 'with links' },
  {
    path: 'pages_examine/detail',
    query: { id: 30002 },
    as: 'clerk',
    about: 'refused',
    // Editing opens the form under its own title, and the kind of leave chosen earlier must be
    // filled in again.
    steps: async (phone) => {
      await top(phone).getByLabel('更多').click()
      await top(phone).getByText('编辑').click()
      await top(phone).getByText('编辑请假').waitFor()
      await top(phone).getByText('事假').waitFor()
    },
  },
  {
    path: 'pages_examine/erpDetail',
    query: { id: check?.recordId, formId: 'machineCheck', mainId: check?.record?.mainId },
    as: 'clerk',
    about: 'the record of a form',
    steps: (phone) => top(phone).getByText('通过', { exact: true }).waitFor(),
  },
  { path: 'pages_examine/record', query: { id: 'R30002' } },
  {
    path: 'pages_examine/audit/index',
    query: { type: 'pass', typeId: 30006, recordId: 'R30006', examineType: 2 },
    about: 'names who comes next',
    steps: (phone) => top(phone).getByText('选择下一审批人').click(),
  },
  {
    path: 'pages_examine/audit/index',
    query: { type: 'refuse', typeId: 30006, recordId: 'R30006' },
    about: 'wants a reason',
    // Saved with nothing filled in, so the page must answer with its hint.
    steps: async (phone) => {
      await top(phone).getByText('保存').click()
      await top(phone).getByText('请先完善审批信息').waitFor()
    },
  },
  {
    path: 'pages_examine/selectList/user',
    query: { title: '选择抄送人' },
    about: 'a search loses nobody',
    steps: async (phone) => {
      const page = top(phone)
      // A locator searches anew at each use, so this one serves for the click and later for the
      // wait until the search has hidden that person.
      const first = page.getByRole('checkbox', { name: '周建国' })
      await first.click()
      await page.getByPlaceholder('请输入关键字').fill('林晓')
      // Shows that the search has taken effect before the second person is picked. The count of
      // two at the end then proves that the hidden one is still chosen.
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
