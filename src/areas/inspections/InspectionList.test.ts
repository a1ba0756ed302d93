import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import SelectBox from '@/components/form/SelectBox/index.vue'
import { inPage } from '@/platform/pages/testPage'
import InspectionList from './InspectionList.vue'

const calls = vi.hoisted(() => ({ list: vi.fn(), push: vi.fn(), one: vi.fn() }))
vi.mock('@/store/modules/project', () => ({ currentProject: async () => ({ projectId: '2001' }) }))
vi.mock('@/platform/pages', async (original) => ({ ...(await original<object>()), push: calls.push }))
vi.mock('@/utils/api/inspections', async (original) => ({
  ...(await original<object>()),
  secureList: calls.list,
  secureTJ: calls.one,
  secureTextarea: calls.one,
}))

async function open() {
  calls.one.mockResolvedValue({ code: 200, msg: '', data: null })
  calls.list.mockResolvedValue({
    data: ['待审核', '未通过', '不通过'].map((zgStatusTxt, id) => ({ id, zgStatusTxt, areaName: '1号楼' })),
  })
  const { global } = inPage()
  const list = mount(InspectionList, {
    props: { family: 'secure' },
    global,
  })
  await flushPromises()
  return list
}

test('a filter that is set back to all leaves the query', async () => {
  const list = await open()
  const [level] = list.findAllComponents(SelectBox)
  const sent = () => JSON.parse(JSON.stringify(calls.list.mock.lastCall?.[0]))
  level!.vm.$emit('update:modelValue', '重大')
  await flushPromises()
  expect(sent()).toEqual({
    projectId: '2001',
    level: '重大',
    zgStatus: '',
    areaId: '',
    userName: '',
    page: 1,
  })
  level!.vm.$emit('update:modelValue', undefined)
  await flushPromises()
  expect(sent()).toEqual({ projectId: '2001', zgStatus: '', areaId: '', userName: '', page: 1 })
})

test('a row leads where its state is dealt with, and a rejected one to the reason', async () => {
  const list = await open()
  for (const row of list.findAll('.row .card')) await row.trigger('click')
  expect(calls.push.mock.calls).toEqual([
    ['/pages/applications/secureDSHdetail/index', { id: 0 }],
    ['/pages/applications/secureSHDetail/index', { id: 1 }],
    ['/pages/applications/secureSHDetail/index', { id: 2 }],
  ])
})
