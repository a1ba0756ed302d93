/*
 * Tours the job market: choosing trades and places, finding and saving jobs, publishing for a
 * person or a company, and changing what was published. Queries for the detail pages are taken
 * from the server's jobs, profiles and companies, so the ids exist there as long as the data do.
 * Pages for persons and for companies come in pairs and are generated together. Steps tap through
 * a page and end with a text that shows the outcome, or with the tap itself.
 */
import { companies } from '../../server/site/companies.ts'
import { jobs, profiles } from '../../server/site/recruitment.ts'
import { top, type Stop } from '../stop.ts'

export default [
  {
    path: 'pages/recruit/person/allType/index',
    steps: async (phone) => {
      // `picker` is looked up again at each use. The search box and its result are sought on the
      // whole phone instead, as the search opens apart from the picker.
      const picker = top(phone)
      await picker.getByRole('button', { name: '钢筋工', exact: true }).tap()
      await picker.getByRole('button', { name: '机电安装' }).tap()
      await picker.getByText('请输入工种检索').tap()
      await phone.getByRole('searchbox').fill('司机')
      await phone.getByRole('button', { name: '塔吊司机' }).tap()
      // The trade chosen in the list and the one found by the search count together, so the first
      // must not be lost while searching.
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
    // The district's name is not part of the query, so it has to come from the page, which is
    // given the coordinates and a street.
    steps: (phone) => top(phone).getByText('拱墅区').waitFor(),
  },
  {
    path: 'pages/my/index',
    as: 'worker',
    about: 'looks for work',
    steps: async (phone) => {
      await top(phone).getByText('招工找活').tap()
      await top(phone).getByRole('tab', { name: '找活' }).tap()
      await top(phone).getByText('我的找活').tap()
      await top(phone).getByText('累计').first().waitFor()
    },
  },
  {
    path: 'pages/recruit/index',
    as: 'worker',
    about: 'a job is found, saved and called for',
    steps: async (phone) => {
      // `nth` counts from 0: the second job that is marked as urgent.
      await top(phone).getByText(/急招/).nth(1).tap()
      // `exact` is needed, as 已收藏 and 收藏成功 contain the same word. The last step then checks that
      // the job is still marked as saved after the call.
      await top(phone).getByText('收藏', { exact: true }).tap()
      await phone.getByText('收藏成功').waitFor()
      await top(phone).getByText('联系老板').tap()
      await top(phone).getByText('已收藏').waitFor()
    },
  },
  {
    path: 'pages/recruit/index',
    about: 'people who look for work',
    steps: (phone) => top(phone).getByRole('tab', { name: '找活' }).tap(),
  },
  {
    path: 'pages/recruit/enterprise/release/index',
    about: 'for a company',
    steps: async (phone) => {
      await top(phone).getByText('请选择企业').tap()
      await phone.getByRole('dialog').getByText('松科绿建').first().tap()
      await top(phone).getByPlaceholder('请输入标题').fill('急招信号工')
      await top(phone).getByPlaceholder('请输入电话').fill('15400000001')
      // The same words may stand on the page more than once; the last one is the button to
      // publish.
      await top(phone).getByText('发布招工', { exact: true }).last().tap()
      await phone.getByText('发布成功').waitFor()
    },
  },
  {
    path: 'pages/recruit/person/release/index',
    query: { work: [{ id: '1', name: '木工' }] },
    steps: (phone) => top(phone).getByText('木工').waitFor(),
  },
  {
    path: 'pages/recruit/person/release/index',
    about: 'its rules',
    steps: (phone) => top(phone).getByText('《信息发布规则》').tap(),
  },
  { path: 'pages/recruit/manage/index' },
  {
    path: 'pages/recruit/manage/index',
    about: 'a job is changed',
    steps: (phone) => top(phone).getByText('修改').first().tap(),
  },
  ...(['person', 'enterprise'] as const).flatMap((kind) => {
    // Type '1' belongs to a person's job and '0' to a company's; the first job of each type is
    // taken.
    const job = jobs.find(({ form }) => form.type === (kind === 'person' ? '1' : '0'))
    // Without such a job, `id` becomes '' and `form` undefined. Spreading undefined adds nothing,
    // so the stops are still made, with the empty id alone.
    const { id = '', form } = job ?? {}
    // Two stops for each kind, four in all, such as pages/recruit/person/information. In the
    // second, `id` comes after the spread and so wins over an id inside the form.
    return [
      { path: `pages/recruit/${kind}/information`, query: { id } },
      { path: `pages/recruit/${kind}/modify/index`, query: { data: { ...form, id } } },
    ]
  }),
  { path: 'pages/recruit/enterprise/allWork/index', query: { companyId: companies[0]?.id ?? '' } },
  { path: 'pages/recruit/collectJob/index' },
  { path: 'pages/recruit/collectWork/index' },
  { path: 'pages/recruit/MyWork/index', as: 'worker' },
  {
    path: 'pages/recruit/MyWork/index',
    as: 'worker',
    about: 'a profile is changed',
    steps: async (phone) => {
      await top(phone).getByText('修改').first().tap()
      await top(phone).getByText('设置标签').waitFor()
      // First the row with this label, then the box inside it, since other rows may have such a
      // box too.
      await top(phone).locator('.form-row', { hasText: '设置标签' }).locator('.choice-box').tap()
      await phone.getByRole('button', { name: '面议' }).tap()
    },
  },
  { path: 'pages/recruit/workrelease/index' },
  { path: 'pages/recruit/modify/index', as: 'worker', query: { data: { ...profiles[0]?.form, id: '1' } } },
  {
    path: 'pages/recruit/workDetail/index',
    query: { id: profiles.find(({ publishState }) => publishState === '1')?.id ?? '' },
  },
] satisfies Stop[]
