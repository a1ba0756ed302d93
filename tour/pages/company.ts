/*
 * Lists stops for companies, for creating and viewing projects, and for the staging pages that go
 * with them. Most entries only name a path and a query; the others carry steps that end by waiting
 * for the text which proves the page got there. Two entries appear as a newcomer, to show the
 * pages before there is any project.
 */
import { top, type Stop } from '../stop.ts'

/** As the workbench hands it over. */
const project = { projectId: '2001', commentId: '3001' }

/**
 * Each part goes to its own details page as a whole object under the key data. The middle one is
 * an array, since that page lists several parties.
 */
const data = {
  appBasicInformation: { projectName: '云栖湾三期', projectType: '房屋建筑', startDate: '2026-03-01' },
  appProjectFiveList: [{ type: '施工单位', name: '青禾筑工', businessLicense: '' }],
  appProjectAddress: { address: '云栖路108号', longitude: '120.0912', latitude: '30.1836' },
}

export default [
  {
    path: 'pages/Enterprise/index',
    about: 'to the last company',
    steps: async (phone) => {
      await top(phone).locator('.end').scrollIntoViewIfNeeded()
      await top(phone).getByText('没有更多了').waitFor()
    },
  },
  { path: 'pages/Enterprise/create' },
  { path: 'pages/Enterprise/information', query: { id: '1' } },
  { path: 'pages/project/index' },
  { path: 'pages/project/index', as: 'newcomer', about: 'none yet' },
  {
    path: 'pages/project/index',
    about: 'a finger that hits twice',
    // Waiting for the name field at the end proves that both double hits led to the form and no
    // further.
    steps: async (phone) => {
      // The second hit must reach neither what has opened nor, after the choice, the page below it.
      await top(phone).locator('.title-button').dblclick()
      await phone.getByText('创建新的项目').dblclick()
      await top(phone).getByLabel('项目名称').waitFor()
    },
  },
  {
    path: 'pages/project/create',
    about: 'with its place on the map',
    // The position is confirmed outside the top page. The province and city are then expected back
    // on the form, which shows that the choice was handed over.
    steps: async (phone) => {
      await top(phone).getByText('地图位置标记').click()
      await phone.getByText('使用这个位置').click()
      await top(phone).getByText('浙江省杭州市').waitFor()
    },
  },
  {
    path: 'pages/ProjectDetails/index',
    query: { id: '2060', checkStatus: '2' },
    about: 'rejected, to be changed',
    steps: async (phone) => {
      await top(phone).getByText('修改').click()
      await top(phone).getByText('监理单位').waitFor()
    },
  },
  { path: 'pages/ProjectDetails/information', query: { data: data.appBasicInformation } },
  { path: 'pages/ProjectDetails/subject', query: { data: data.appProjectFiveList } },
  { path: 'pages/ProjectDetails/address', query: { data: data.appProjectAddress } },
  { path: 'pages/staging/addProject/index' },
  {
    path: 'pages/staging/addProject/index',
    as: 'newcomer',
    about: 'not verified',
    steps: async (phone) => {
      await top(phone).getByText('去创建').click()
      await top(phone).getByText('立即认证').waitFor()
    },
  },
  { path: 'pages/staging/authority/index', query: project },
  { path: 'pages/staging/authority/formbox', query: project },
  { path: 'pages/staging/authority/form', query: { id: '4001' } },
  {
    path: 'pages/circle/install/AllPersonnel',
    query: project,
    about: 'found by company, to the last one',
    // The other company has to vanish before the end of the list counts. The unfiltered list could
    // show the same closing line, and the steps would finish before the search took effect.
    steps: async (phone) => {
      await top(phone).getByPlaceholder('请输入企业名称或人员姓名查询').fill('梧桐')
      await top(phone).getByText('青禾筑工').first().waitFor({ state: 'hidden' })
      await top(phone).getByText('没有更多了').waitFor()
    },
  },
] satisfies Stop[]
