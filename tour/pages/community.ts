/*
 * Lists stops on the circle pages and a few related ones, each with a path and, where needed, a
 * query, a role, a remark and steps that drive the phone. The query objects above the list repeat
 * the same ids, so pages that hand over to one another are shown the same project, circle and
 * company. Steps are Playwright calls awaited in order, because a tap opens what the next line
 * looks for. Where they end in a waitFor, the stop is not finished until the expected text is
 * visible.
 */
import { posts } from '../../server/site/posts.ts'
import { top, type Stop } from '../stop.ts'

/**
 * The count is a string like the ids, the form a URL query would carry it in.
 */
const feed = { id: '3001', name: '云栖湾三期住宅项目', peopleCount: '34' }
const everyones = { id: '1', name: '工友之家' }

const project = { projectId: '2001', id: '3001' }
/**
 * Here 3001 travels as commentId, while feed, project and hub pass the same value as id. The key
 * depends on the page that receives it, so these objects are not interchangeable.
 */
const organisation = { projectId: '2001', commentId: '3001', projectName: '云栖湾三期住宅项目' }
/**
 * Spreads organisation, so a changed project id or name there reaches this query too.
 */
const company = {
  ...organisation,
  projectCompanyId: '5002',
  companyName: '梧桐木作建筑劳务有限公司',
  projectCompanyType: '劳务分包',
}
/**
 * Written out rather than spread from company, because its keys differ: 2001 is under project, and
 * 5002 under projectcompanyId with a small c. A change of ids above has to be repeated here by
 * hand.
 */
const department = {
  companyDeptId: '5108',
  companyName: '木工班',
  projectcompanyId: '5002',
  projectCompanyType: '劳务分包',
  project: '2001',
  commentId: '3001',
}

const hub = { projectId: '2001', id: '3001', name: '云栖湾三期住宅项目', projectType: '房屋建筑' }

/**
 * A path may occur several times; role, query, remark and steps tell the entries apart. The
 * satisfies at the end checks every entry against Stop without widening the inferred type of the
 * list.
 */
export default [
  { path: 'pages/circle/index' },
  { path: 'pages/circle/index', as: 'nobody', about: 'signed out' },
  {
    path: 'pages/circle/index',
    about: 'messages',
    // The wait is for text of the messages tab, so the steps don't end on the tab that was open
    // before.
    steps: async (phone) => {
      await top(phone).getByRole('tab', { name: '消息' }).tap()
      await top(phone).getByText('当前关注').waitFor()
    },
  },
  { path: 'pages/circle/project/project', query: feed },
  { path: 'pages/circle/project/ConstructionSite', query: everyones, as: 'nobody' },
  {
    path: 'pages/circle/project/project',
    query: feed,
    as: 'worker',
    about: 'a post with its answers',
    // Goes two levels deep: the post opens first, then its line announcing 12 comments unfolds
    // them. The offer to show more is the sign that the answers have arrived.
    steps: async (phone) => {
      await top(phone).getByText('今晚八点浇筑').tap()
      await top(phone).getByText('—共12条评论').tap()
      await top(phone).getByText('—显示更多').waitFor()
    },
  },
  { path: 'pages/circle/project/post', query: { id: '3001' } },
  { path: 'pages/circle/message/like' },
  { path: 'pages/circle/message/comment' },
  { path: 'pages/circle/message/interest' },
  { path: 'pages/circle/message/fans' },
  { path: 'pages/my/Post/index' },
  { path: 'pages/my/comment', as: 'worker' },
  { path: 'pages/circle/PersonalHomepage/index', query: { id: '1001' }, about: 'own' },
  { path: 'pages/circle/PersonalHomepage/index', query: { id: '1003' } },
  {
    path: 'pages/circle/PersonalHomepage/index',
    query: { id: '1036' },
    about: 'where they worked',
    steps: (phone) => top(phone).getByRole('tab', { name: '足迹' }).tap(),
  },
  { path: 'pages/circle/install/enterprise', query: organisation },
  {
    path: 'pages/circle/install/enterprise',
    query: { ...organisation, identity: '2' },
    as: 'worker',
    about: 'to read',
  },
  { path: 'pages/circle/install/department', query: company },
  { path: 'pages/circle/install/XAllPersonnel', query: department },
  {
    path: 'pages/circle/install/XAllPersonnel',
    query: department,
    about: 'to one of them',
    // Takes whoever is listed first, so the stop depends on no particular name, only on the list
    // not being empty.
    steps: async (phone) => {
      await top(phone).locator('.person').first().tap()
      await top(phone).getByText('岗位角色').waitFor()
    },
  },
  { path: 'pages/circle/install/AddDepartment', query: { projectId: '2001', companyId: '5002' } },
  {
    path: 'pages/circle/install/Departmentsetting',
    query: { projectId: '2001', projectCompanyId: '5109' },
    about: 'another administrator',
    // Playwright matches part of a text and refuses a tap that fits several elements. The first
    // tap therefore needs the short label to be unique at that moment, and the longer label on the
    // next line contains it. That one may occur once per person, hence first().
    steps: async (phone) => {
      await top(phone).getByText('管理员').tap()
      await top(phone).getByText('设为管理员').first().tap()
      await top(phone).getByText('业务设置').waitFor()
    },
  },
  { path: 'pages/circle/organizational/increase', query: { id: '2001' } },
  { path: 'pages/circle/organizational/setUp', query: { projectId: '2001', projectCompanyId: '5002' } },
  { path: 'pages/circle/install/Administrator', query: { companyId: '5002', Dep: 'false' } },
  { path: 'pages/circle/install/PersonCharge', query: project },
  { path: 'pages/circle/install/AddPersonCharge', query: project },
  { path: 'pages/circle/install/DeletePersonCharge', query: project },
  { path: 'pages/circle/install/transference', query: project },
  { path: 'pages/circle/install/index', query: hub },
  { path: 'pages/circle/install/index', query: hub, as: 'worker', about: 'a member' },
  { path: 'pages/circle/install/administration', query: { ...project, identity: '0' } },
  { path: 'pages/circle/install/privacySetting', query: project },
  { path: 'pages/circle/install/configuration', query: project },
  { path: 'pages/circle/install/Invite', query: project },
  { path: 'pages/circle/perfect/index', query: project },
  { path: 'pages/circle/install/qunless', query: project },
  {
    path: 'pages/circle/install/BatchQunless',
    query: project,
    about: 'one of them ticked',
    steps: (phone) => top(phone).getByText('曹文斌').tap(),
  },
  { path: 'pages/circle/install/IncreaseEnterpriseF', query: organisation },
  {
    path: 'pages/circle/install/IncreaseEnterprise',
    query: organisation,
    about: 'the two ways',
    // The choice between the two ways is looked up on the whole phone instead of inside the top
    // page, unlike the company tapped before it.
    steps: async (phone) => {
      await top(phone).getByText('梧桐木作').tap()
      await phone.getByText('管理员手动添加').waitFor()
    },
  },
  { path: 'pages/project/compunents/binding', query: { projectId: '2003', isBind: '0' } },
  { path: 'pages/circle/organizational/details' },
  { path: 'pages/circle/organizational/personnel' },
  {
    path: 'pages/circle/project/authority',
    query: { id: posts.at(-1)?.id ?? '', IsSolid: 'true', UserType: 'true' },
    about: 'a post for its administrators',
  },
] satisfies Stop[]
