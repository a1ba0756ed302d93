/*
 * Opens the pages on which people are added to a project: forms, invitations, identity cards and
 * face pictures. Most stops have no steps and just show what a page makes of its query. The
 * queries are put together from the constants below, so one project, one company and one card run
 * through many pages, and a change to a constant reaches each stop that spreads it. Some stops
 * pass the fields flat, others under `data`, `info` or `dataItem`.
 */
import { top, type Stop } from '../stop.ts'

/**
 * The same two ids as in `invitation` below, without the project's name.
 */
const project = { projectId: '2001', commentId: '3001' }
/** Somebody whose office knows little of them. */
const untold = {
  id: '4014',
  personnelName: '彭秀英',
  phoneNo: '15400001013',
  companyId: '5002',
  deptId: '5108',
  postName: '木工',
}

const invitation = { projectId: '2001', projectName: '云栖湾三期住宅项目', commentId: '3001' }
/**
 * Adds both sides to the invitation: `appUserId` is the one invited, `inviterId` the one who
 * invites. The 'newcomer' stops use it.
 */
const invited = {
  ...invitation,
  userName: '孙启航',
  mobile: '15400001005',
  appUserId: '1005',
  inviterId: '1001',
}

/**
 * The three groups share no key, so their order does not matter. The long name with a dot in it
 * also tests how the pages lay out a name.
 */
const card = {
  ...{ personnelName: '古丽米热·阿不都克里木', idCardNo: '990000199406170000', nationName: '维吾尔' },
  ...{ address: '新疆喀什松枝镇梧桐巷61号', gender: 2, idCardType: '居民身份证' },
  ...{ idCardFront: '/sample/front', idCardBack: '/sample/back' },
}
const company = { companyName: '梧桐木作建筑劳务有限公司', companyType: '劳务分包', projectCompanyId: '5002' }
/**
 * Project and company lie flat beside each other, while the card is nested under `dataItem`.
 */
const worker = { ...project, ...company, dataItem: card }

export default [
  {
    path: 'pages/circle/perfect/form',
    query: {
      ...{ ...project, type: 'worker' },
      info: { name: '罗建国', mobile: '15400001001', projectCompanyId: '5001', nation: '汉族' },
    },
    // `nth` counts from 0, so this waits for a fourth field that still asks for a choice. `exact`
    // leaves out longer prompts that begin with the same words.
    steps: (phone) => top(phone).getByText('请选择', { exact: true }).nth(3).waitFor(),
  },
  {
    path: 'pages/circle/perfect/managementForm',
    query: { projectId: '2001', communityId: '3001', info: untold },
    about: 'the agreement in full',
    // Taps to unfold the agreement, then waits for a clause as proof that the full text has come.
    // `tap` needs a browser context with touch switched on.
    steps: async (phone) => {
      await top(phone).getByText('点击查看全部内容').tap()
      await top(phone).getByText('争议的解决').waitFor()
    },
  },
  { path: 'pages/circle/ManualAddition/agreement' },
  {
    path: 'pages/circle/ManualAddition/CodeInfo',
    as: 'newcomer',
    query: {
      data: {
        ...{ ...invitation, expire: 30, userName: '罗建国', userId: '1001' },
        ...{ toUserName: '孙启航', toUserPhone: '15400001005', toUserId: '1005' },
        ...{
          projectCompanyId: '5003',
          projectCompanyType: '专业分包',
          projectCompanyName: '云雀机电安装有限公司',
        },
      },
    },
  },
  {
    path: 'pages/circle/ManualAddition/CodeInfoS',
    as: 'newcomer',
    query: {
      data: {
        ...{
          ...invited,
          companyId: '5002',
          companyType: '劳务分包',
          companyName: '梧桐木作建筑劳务有限公司',
        },
        ...{ deptId: '5108', deptName: '木工班' },
      },
    },
  },
  { path: 'pages/circle/ManualAddition/newCodelnfo', as: 'newcomer', query: { data: invited } },
  {
    path: 'pages/circle/ManualAddition/code',
    query: { ...project, projectCompanyId: '5002', projectCompanyType: '劳务分包' },
    steps: async (phone) => {
      await top(phone).getByRole('button', { name: '下载邀请二维码' }).click()
      // Looked up on the whole phone and not within `top(phone)`, as are the other short notices
      // in these stops.
      await phone.getByText('保存成功').waitFor()
    },
  },
  { path: 'pages/circle/ManualAddition/members', query: invitation },
  {
    path: 'pages/circle/ManualAddition/EnterpriseMembers',
    query: {
      ...invitation,
      companyId: '5002',
      companyDeptId: '5108',
      companyName: '梧桐木作建筑劳务有限公司',
    },
  },
  { path: 'pages/circle/ManualAddition/card', query: { id: '2001', commentId: '3001', ...company } },
  { path: 'pages/circle/ManualAddition/information', query: worker },
  { path: 'pages/circle/ManualAddition/Addproject', query: worker },
  {
    path: 'pages/circle/ManualAddition/photograph',
    query: {
      dataItem: { personnelName: '陈铁柱' },
      companyName: company.companyName,
      postName: '木工',
      id: '4015',
    },
  },
  { path: 'pages/circle/ManualAddition/captures', query: worker },
  {
    path: 'pages/circle/ManualAddition/face',
    query: { ...company, dataItem: { name: card.personnelName, idCardFront: card.idCardFront } },
  },
  { path: 'pages/circle/ManualAddition/face', about: 'without a record' },
] satisfies Stop[]
