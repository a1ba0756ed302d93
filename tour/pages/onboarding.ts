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
] satisfies Stop[]
