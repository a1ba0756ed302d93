import { top, type Stop } from '../stop.ts'

const project = { projectId: '2001', commentId: '3001' }
/** Somebody whose office knows little of them. */
const untold = {
  id: '4014',
  personnelName: '彭秀英',
  phoneNo: '13900001013',
  companyId: '5002',
  deptId: '5108',
  postName: '木工',
}

const invitation = { projectId: '2001', projectName: '云栖湾三期住宅项目', commentId: '3001' }
const invited = {
  ...invitation,
  userName: '孙启航',
  mobile: '13900001005',
  appUserId: '1005',
  inviterId: '1001',
}

export default [
  {
    path: 'pages/circle/perfect/form',
    query: {
      ...{ ...project, type: 'worker' },
      info: { name: '罗建国', mobile: '13900001001', projectCompanyId: '5001', nation: '汉族' },
    },
    steps: (phone) => top(phone).getByText('请选择', { exact: true }).nth(3).waitFor(),
  },
  {
    path: 'pages/circle/perfect/managementForm',
    query: { projectId: '2001', communityId: '3001', info: untold },
    about: 'the agreement in full',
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
        ...{ toUserName: '孙启航', toUserPhone: '13900001005', toUserId: '1005' },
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
] satisfies Stop[]
