import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { inPage } from '@/platform/pages/testPage'
import SelectBox from '@/components/form/SelectBox/index.vue'
import { reqCompanyList, reqDeptList } from '@/utils/api/memberInfo'
import { PersonnelSelect, reqRoleList } from '@/utils/api/personnelDicts'
import { ProjectCompany } from '@/utils/api/projectCompanies'
import { newPlacement, readPhotos } from './placement'
import PlacementForm from './PlacementForm.vue'

vi.mock('@/utils/api/memberInfo')
vi.mock('@/utils/api/projectCompanies')
vi.mock('@/utils/api/personnelDicts', async (load) => ({
  ...(await load<object>()),
  ...{ reqRoleList: vi.fn(), PersonnelSelect: vi.fn() },
}))

const reply = <T>(data: T) => ({ code: 200, msg: '', data }) as never
beforeEach(() => {
  vi.mocked(PersonnelSelect).mockResolvedValue(reply({}))
  vi.mocked(reqCompanyList).mockResolvedValue(
    reply([
      { value: '1', label: '甲公司', type: '总包单位' },
      { value: '2', label: '乙公司', type: '劳务分包' },
    ]),
  )
  vi.mocked(reqDeptList).mockImplementation(async ({ companyId }) =>
    reply([{ value: companyId === '1' ? 7 : 8, label: '木工班' }]),
  )
  // The kinds of work have the code 6, which is also what is asked for without one.
  vi.mocked(reqRoleList).mockImplementation(async (code) =>
    reply([
      { id: `${code}a`, name: '班组长' },
      { id: `${code}b`, name: code ? '施工员' : '木工' },
    ]),
  )
})

async function open(kind: 'member' | 'administrator' | 'project', known = {}, own = {}) {
  const form = reactive(newPlacement({ projectCompanyId: '1', deptId: '7', postName: '施工员', ...known }))
  const save = vi.fn()
  const { global } = inPage()
  const wrapper = mount(PlacementForm, {
    props: { modelValue: form, kind, save, own },
    global,
  })
  await flushPromises()
  const send = async () => {
    await nextTick()
    await wrapper.get('.bottom-bar button').trigger('click')
    await flushPromises()
  }
  return { form, save, send, wrapper }
}

test('a company beyond the first 200 is found by the server, and can be chosen', async () => {
  const row = (id: number) => ({ id: `${id}`, companyName: `公司${id}`, companyType: '劳务分包' })
  vi.mocked(ProjectCompany).mockImplementation(async ({ companyName, limit }) =>
    reply({ list: companyName ? [row(900)] : Array.from({ length: limit }, (_, id) => row(id)), count: 901 }),
  )
  const { form, wrapper } = await open('project', { projectCompanyId: '', deptId: '' })
  const box = wrapper.getComponent(SelectBox)
  const { search } = box.props() as { search: (words: string) => Promise<object[]> }
  const [found] = await search('公司900')
  form.projectCompanyId = '900'
  box.vm.$emit('choose', found as never)
  await flushPromises()
  expect(box.text()).toBe('公司900')
  expect(reqDeptList).toHaveBeenLastCalledWith({ companyId: '900' })
})

test('what was stored survives the opening, and of another company only what it has too', async () => {
  const { form, save, send } = await open('administrator')
  await send()
  expect(save).toHaveBeenCalledWith({ projectCompanyType: '总包单位', roleId: '2b', workTypeId: '' })

  form.projectCompanyId = '2'
  await flushPromises()
  expect([form.deptId, form.postName]).toEqual(['', ''])

  Object.assign(form, { deptId: 8, postName: '班组长' })
  await send()
  expect(save).toHaveBeenLastCalledWith({
    ...{ projectCompanyType: '劳务分包', roleId: '', workTypeId: 'undefineda' },
  })
  form.projectCompanyId = '1'
  await flushPromises()
  expect([form.deptId, form.postName]).toEqual(['', '班组长'])
})

test.each([
  ['member', 1],
  ['administrator', 0],
] as const)('a role that was typed by a %s', async (kind, sent) => {
  const { form, save, send, wrapper } = await open(kind)
  form.postName = '值班员'
  await send()
  expect(save).toHaveBeenCalledTimes(sent)
  expect(wrapper.text().includes('请选择列表中的角色/工种')).toBe(!sent)
})

test.each([
  ['member', { roleId: '77' }],
  ['administrator', { roleId: '' }],
] as const)(
  'a typed role stays when a %s opens the form again, and goes with the company',
  async (kind, ids) => {
    const own = { projectCompanyId: '1', postName: '值班员', ...ids }
    const { form, save, send } = await open(kind, { postName: '值班员' }, own)
    await send()
    expect(form.postName).toBe('值班员')
    expect(save).toHaveBeenCalledWith({ projectCompanyType: '总包单位', workTypeId: '', ...ids })
    form.projectCompanyId = '2'
    await flushPromises()
    expect(form.postName).toBe('')
  },
)

test('nothing is sent before the lists of the company are there', async () => {
  let arrive = (_roles: never) => {}
  vi.mocked(reqRoleList).mockReturnValue(new Promise((resolve) => (arrive = resolve)))
  const { save, send } = await open('member')
  await send()
  expect(save).not.toHaveBeenCalled()
  arrive(reply([{ id: '5', name: '施工员' }]))
  await flushPromises()
  await send()
  expect(save).toHaveBeenCalledOnce()
})

test('photos are read however they were stored', () => {
  for (const text of ['["https://a/1","https://a/2"]', 'https://a/1,https://a/2'])
    expect(readPhotos(text)).toEqual(['https://a/1', 'https://a/2'])
  for (const text of [null, '', '[]']) expect(readPhotos(text)).toEqual([])
})
