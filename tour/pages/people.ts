/*
 * Walks through attendance, the handing of faces to gates, and training courses. Two constants
 * describe the same carpenter under different field names, one for the attendance detail and one
 * for the face pages. Steps go as far as a text that shows the result, such as the number of
 * commands sent, while shorter ones end with a tap. The names and counts waited for come from the
 * server's data and have to change along with it.
 */
import { personOf } from '../../server/site/people.ts'
import { top, type Stop } from '../stop.ts'

/**
 * The card number is looked up on the server's side instead of being repeated here; it is
 * undefined if 1003 is not known there.
 */
const carpenter = {
  userName: '陈铁柱',
  workType: '木工',
  companyName: '梧桐木作建筑劳务有限公司',
  headPic: '',
  idCard: personOf(1003)?.idCardNo,
}

/**
 * Passed alone as `dataItem` to the page for one person, and inside a list as `people` to the
 * choice of gates.
 */
const worker = {
  personnelId: '4014',
  name: '陈铁柱',
  workRoleName: '木工',
  departmentName: '梧桐木作建筑劳务有限公司',
  avatar: '',
}

export default [
  { path: 'pages/staging/realname/index' },
  {
    path: 'pages/staging/realname/index',
    query: { Identify: 'false' },
    as: 'worker',
    about: 'own days',
    steps: async (phone) => {
      await top(phone).getByText('月报统计').tap()
      // Last month is over, so the days to tap on do not depend on how far the current month has
      // run.
      await top(phone).getByRole('button', { name: '上个月' }).tap()
      await top(phone).getByRole('button', { name: /打卡/ }).first().tap()
      await top(phone).getByText('| 人脸识别 |').last().waitFor()
    },
  },
  { path: 'pages/staging/realname/realAttendance/index' },
  {
    path: 'pages/staging/realname/realAttendance/Number',
    steps: (phone) => top(phone).getByRole('button', { name: '近30天' }).tap(),
  },
  {
    path: 'pages/staging/realname/realAttendance/Day',
    about: 'leads to the days of one',
    steps: async (phone) => {
      // The date is cleared first; the totals tapped next are looked for in the list without it.
      await top(phone).getByRole('button', { name: '清除日期' }).tap()
      await top(phone).getByText('累计到岗').first().tap()
      await top(phone).getByText('正常考勤').waitFor()
    },
  },
  {
    path: 'pages/staging/realname/realAttendance/DaysDetail',
    query: { data: carpenter },
    steps: (phone) => top(phone).getByRole('button', { name: '上个月' }).tap(),
  },
  {
    path: 'pages/staging/face/index',
    query: { projectId: '2001' },
    about: 'hands one face to the gates',
    steps: async (phone) => {
      // The field's hint speaks of a company, yet a person's name is typed in. The hint serves
      // only to find the field.
      await top(phone).getByPlaceholder('请输入企业名称').fill('陈铁柱')
      // `getByText` does not look at what is typed into a field, so this hits the person in the
      // list and not the search box.
      await top(phone).getByText('陈铁柱').tap()
      // Waits for a gate marked as offline, which shows that the gates have been loaded before the
      // face is sent.
      await top(phone).getByText('（离线）').waitFor()
      await top(phone).getByRole('button', { name: '下发人脸到闸机' }).tap()
      await top(phone).getByText('已经下发4条指令').waitFor()
    },
  },
  { path: 'pages/staging/face/index', query: { projectId: '2001' } },
  { path: 'pages/staging/face/single', query: { dataItem: worker } },
  {
    path: 'pages/staging/face/batchOperate',
    query: { projectId: '2001' },
    about: 'several people',
    steps: async (phone) => {
      await top(phone).getByText('全选').tap()
      await top(phone).getByRole('button', { name: '选择闸机' }).tap()
      await top(phone).getByText('不会下发').waitFor()
    },
  },
  { path: 'pages/staging/face/querGate/index', query: { people: [worker] } },
  { path: 'pages/staging/face/popup/index', query: { count: 8, without: '傅长安' } },
  { path: 'pages/staging/face/faceRecord' },
  { path: 'pages/staging/training/index' },
  {
    path: 'pages/staging/training/index',
    about: 'filter',
    steps: (phone) => top(phone).getByRole('button', { name: '筛选' }).tap(),
  },
  {
    path: 'pages/staging/training/Xistatis',
    about: 'books a course',
    steps: async (phone) => {
      // Finds a field by the prompt it shows while still empty, then takes the first fitting
      // option in the dialog. Each field can therefore be chosen just once this way, if the choice
      // replaces the prompt.
      const choose = async (field: string, option: string | RegExp) => {
        await top(phone).getByText(field, { exact: true }).tap()
        await phone.getByRole('dialog').getByText(option).first().tap()
      }
      await choose('请选择企业', '梧桐木作')
      await choose('请选择课程', '新工人三级安全教育')
      // Any text that begins with 20 will do, such as a date with its year, so no fixed day is
      // written down that would one day be past.
      await choose('请选择日期', /^20/)
      await choose('请选择时间段', /08:30/)
      await top(phone).getByRole('button', { name: '添加成员' }).tap()
      await top(phone).getByText('陈铁柱').tap()
      await top(phone).getByRole('button', { name: '添加' }).tap()
      // The button to remove the person exists once they have been added, so it proves that the
      // choice came back to the course.
      await top(phone).getByRole('button', { name: '删除陈铁柱' }).waitFor()
    },
  },
  { path: 'pages/staging/training/addPeople' },
  { path: 'pages/staging/training/success' },
  { path: 'pages/staging/training/daily' },
] satisfies Stop[]
