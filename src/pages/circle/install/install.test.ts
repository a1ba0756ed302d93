import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { actionSheet, modal } from '@/platform/feedback'
import { inPage } from '@/platform/pages/testPage'
import { communityUserType } from '@/utils/api/community'
import { checkSettingInfo, projectCheckSettingUpdate, subcontractingCheckInfo } from '@/utils/api/joinChecks'
import { OutsiteBatch, personnel, personnelupdate, userauth } from '@/utils/api/members'
import { companyDeptPage, ProjectCompany } from '@/utils/api/projectCompanies'
import BatchQunless from './BatchQunless.vue'
import JoinChecks from './JoinChecks.vue'
import IncreaseEnterpriseF from './IncreaseEnterpriseF.vue'
import hub from './index.vue'
import PersonnelDetails from './PersonnelDetails.vue'

vi.mock('@/utils/api/community')
vi.mock('@/utils/api/joinChecks')
vi.mock('@/utils/api/members')
vi.mock('@/utils/api/projectCompanies')
vi.mock('@/utils/api/personnelDicts', async (load) => ({
  ...(await load<object>()),
  reqRoleList: () => [
    { id: '61', name: '木工' },
    { id: '62', name: '钢筋工' },
  ],
}))
vi.mock('@/platform/feedback', async (load) => ({
  ...(await load<object>()),
  ...{ modal: vi.fn(), actionSheet: vi.fn() },
}))

const reply = <T>(data: T) => ({ code: 200, msg: '', data }) as never
beforeEach(() => {
  vi.resetAllMocks()
})

async function open(component: Component, query = {}) {
  const { page, global } = inPage(query)
  page.visible = true
  const wrapper = mount(component, { global })
  await flushPromises()
  return { page, wrapper }
}

const rights = ['enterManage', 'exitManage', 'organization']
test.each([
  ['the owner', 0, rights, ['组织架构', '管理员设置', '审核配置', '隐私设置'], false, 13],
  ['an administrator', 1, [], ['管理员设置', '审核配置', '隐私设置'], true, 13],
  ['a member', 2, [], ['隐私设置'], true, 15],
  ['no member', undefined, [], [], false, 0],
])('the settings that %s finds', async (_who, role, mayDo, rows, leaves, people) => {
  vi.mocked(userauth).mockResolvedValue(reply(mayDo))
  const data = Array.from({ length: 15 }, (_, at) => ({ userId: String(at), personnelName: '工友' }))
  vi.mocked(personnel).mockResolvedValue(reply({ data, count: 400 }))
  if (role === undefined) vi.mocked(communityUserType).mockRejectedValue('您不是该圈子的成员')
  else vi.mocked(communityUserType).mockResolvedValue(reply(role))
  const { wrapper } = await open(hub, { projectId: '2001', id: '3001' })
  expect(wrapper.findAll('.van-cell__title').map((row) => row.text())).toEqual(['类型', '名称', ...rows])
  expect(wrapper.text().includes('退出该项目')).toBe(leaves)
  expect(wrapper.text().match(/工友/g) ?? []).toHaveLength(people)
})

test('a switch sends both levels as they are stored, and stays where a change is refused', async () => {
  vi.mocked(checkSettingInfo).mockResolvedValue(reply({ adminCheck: 0, subcontractingCheck: '1' }))
  vi.mocked(subcontractingCheckInfo).mockResolvedValue(reply([]))
  vi.mocked(projectCheckSettingUpdate).mockRejectedValueOnce('没有权限').mockResolvedValue(reply(null))
  const { wrapper } = await open(JoinChecks)
  const states = () => wrapper.findAll('[role=switch]').map((one) => one.attributes('aria-checked'))
  for (const after of ['false', 'true']) {
    await wrapper.get('[role=switch]').trigger('click')
    await flushPromises()
    expect(states()).toEqual([after, 'true'])
  }
  expect(projectCheckSettingUpdate).toHaveBeenLastCalledWith({ adminCheck: '1', subcontractingCheck: '1' })

  // One after the other, without waiting for an answer.
  for (const one of wrapper.findAll('[role=switch]')) void one.trigger('click')
  await flushPromises()
  expect(states()).toEqual(['false', 'false'])
  expect(projectCheckSettingUpdate).toHaveBeenLastCalledWith({ adminCheck: '0', subcontractingCheck: '0' })
})

test('those who are ticked leave the site together, whether they are in the community or not', async () => {
  const people = [
    { id: '1', personnelName: '甲', idCardNo: 'A' },
    { id: '2', personnelName: '乙', idCardNo: 'B', communityUserId: '22' },
    { id: '3', personnelName: '丙', idCardNo: 'C', communityUserId: '33' },
  ]
  vi.mocked(personnel).mockResolvedValue(reply({ data: people, count: 3 }))
  vi.mocked(modal).mockResolvedValue({ confirmed: true })
  vi.mocked(OutsiteBatch).mockResolvedValue(reply(null))
  const { page, wrapper } = await open(BatchQunless, { projectId: '2001' })
  for (const row of wrapper.findAll('[role=checkbox]').slice(0, 3))
    if (!row.text().includes('丙')) await row.trigger('click')
  page.tell('titleButton', { text: '退场', index: 0 })
  await flushPromises()
  const [sent] = vi.mocked(OutsiteBatch).mock.lastCall ?? []
  expect(sent).toMatchObject({ projectId: '2001', communityUserIds: '22' })
  expect(sent?.idCardNos.split(',').sort()).toEqual(['A', 'B'])
})

test('the ways to add a worker are for the company tapped last', async () => {
  const companies = [
    { id: '1', companyName: '慢' },
    { id: '2', companyName: '快' },
  ]
  vi.mocked(ProjectCompany).mockResolvedValue(reply({ list: companies, count: 2 }))
  let answerSlowly = () => {}
  vi.mocked(companyDeptPage).mockImplementation(({ companyId }) =>
    companyId === '1'
      ? new Promise((done) => (answerSlowly = () => done(reply({ list: [{}] }))))
      : Promise.resolve(reply({ list: [{}] })),
  )
  const { wrapper } = await open(IncreaseEnterpriseF, { projectId: '2001' })
  for (const card of wrapper.findAll('.card')) await card.trigger('click')
  await flushPromises()
  answerSlowly()
  await flushPromises()
  expect(actionSheet).toHaveBeenCalledTimes(1)
})

test('whoever is moved by a colleague while their role is changed stays in the new team', async () => {
  const departments = [
    { id: '1', departmentName: '木工班' },
    { id: '2', departmentName: '钢筋班' },
  ]
  vi.mocked(companyDeptPage).mockResolvedValue(reply({ list: departments }))
  const data = { id: '9', personnelName: '王强', postName: '木工' }
  const { wrapper } = await open(PersonnelDetails, { data, projectCompanyId: '1' })
  vi.mocked(personnel).mockResolvedValue(reply({ data: [{ ...data, dept: '钢筋班' }] }))
  await wrapper.get('[role=combobox] input').setValue('钢筋工')
  await wrapper.get('form button.van-button--primary').trigger('click')
  await flushPromises()
  const sent = { id: '9', deptId: '2', postName: '钢筋工', roleId: '', workTypeId: '62' }
  expect(personnelupdate).toHaveBeenCalledExactlyOnceWith(sent)
})

test('whoever is in another company by now is not put back when their role is changed', async () => {
  vi.mocked(companyDeptPage).mockResolvedValue(reply({ list: [{ id: '1', departmentName: '木工班' }] }))
  const data = { id: '9', personnelName: '王强', postName: '木工' }
  const { wrapper } = await open(PersonnelDetails, { data, projectCompanyId: '1' })
  vi.mocked(personnel).mockResolvedValue(reply({ data: [{ ...data, id: '10' }] }))
  await wrapper.get('[role=combobox] input').setValue('钢筋工')
  await wrapper.get('form button.van-button--primary').trigger('click')
  await flushPromises()
  expect(personnelupdate).not.toHaveBeenCalled()
})
