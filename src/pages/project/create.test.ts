import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { pageKey } from '@/platform/pages/hooks'
import { OpenPage } from '@/platform/pages/page'
import type { ProjectApplication } from '@/utils/api/projects'
import create from './create.vue'

const api = vi.hoisted(() => ({
  saveProject: vi.fn(async () => ({})),
  projectTypes: vi.fn(async () => ({ data: { record: [] } })),
  loat: vi.fn(),
  city: vi.fn(),
}))
vi.mock('@/utils/api/projects', () => api)
vi.mock('@/utils/api/areas', () => api)
const choosePlace = vi.hoisted(() => vi.fn())
vi.mock('@/components/form/PlacePicker/open', () => ({ choosePlace }))
const feedback = vi.hoisted(() => ({
  toast: vi.fn(),
  actionSheet: vi.fn(),
  showLoading: vi.fn(),
  hideLoading: vi.fn(),
}))
vi.mock('@/platform/feedback', async (original) => ({ ...(await original<object>()), ...feedback }))
const closePage = vi.hoisted(() => vi.fn())
vi.mock('@/platform/pages', async (original) => ({ ...(await original<object>()), closePage }))

const code = '0'.repeat(18)
const party = { type: '施工单位', typeId: 'qj6540af11ab126418ca3caa68', name: '甲', businessLicense: code }
const application = {
  projectId: '7',
  projectName: '一标段',
  projectTypeId: 't1',
  projectLicence: '33',
  appBasicInformation: { startDate: '2026-01-01', endDate: '2027-01-01' },
  appProjectFiveList: [
    party,
    { type: '建设单位', typeId: 'qj6540af11ab126418ca3caa69', name: '乙', businessLicense: code },
    { type: '勘察单位', typeId: 'qj6540af11ab126418ca3caa6c', name: '丙', businessLicense: code },
  ],
  appProjectAddress: {
    address: '旧址',
    longitude: '120',
    latitude: '30',
    province: '1',
    city: '2',
    county: '3',
  },
} as ProjectApplication

enableAutoUnmount(afterEach)

function open(data?: ProjectApplication) {
  const query = data ? `data=${encodeURIComponent(JSON.stringify(data))}` : ''
  const page = new OpenPage({ path: 'pages/project/create', meta: {} }, query)
  const form = mount(create, { global: { provide: { [pageKey as symbol]: page } } })
  const press = async (text: string) => {
    await form
      .findAll('button')
      .find((button) => button.text() === text)!
      .trigger('click')
    await flushPromises()
  }
  const offered = () =>
    feedback.actionSheet.mock.lastCall?.[0].actions.map(({ name }: { name: string }) => name)
  return { form, press, offered, codes: () => form.findAll('[placeholder="请输入统一社会信用代码"]') }
}

test('a rejected application comes back changed, past its details', async () => {
  const { form, press } = open(application)
  await form.find('textarea').setValue('二标段')
  choosePlace.mockResolvedValue({ address: '新址', longitude: 121, latitude: 31 })
  api.loat.mockResolvedValue({ data: { regeocode: { addressComponent: { adcode: '9' } } } })
  let answer: (reply: unknown) => void
  api.city.mockReturnValue(new Promise((resolve) => (answer = resolve)))
  await press('地图位置标记')
  await press('提交')
  expect(api.saveProject).not.toHaveBeenCalled()

  answer!({ data: [{ city: [{ parentId: '8' }], province: [{ parentId: '7' }] }] })
  await flushPromises()
  expect(api.saveProject).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({
      ...{ id: '7', name: '二标段', type: 't1', startDate: '2026-01-01' },
      ...{ address: '新址', longitude: 121, latitude: 31, province: '7', city: '8', county: '9' },
    }),
  )
  expect(closePage).toHaveBeenCalledExactlyOnceWith(expect.any(OpenPage), 2)
})

test('a place whose region is unknown loses the old codes and can be sent', async () => {
  const { press } = open(application)
  choosePlace.mockResolvedValue({ address: '新址', longitude: 121, latitude: 31 })
  api.loat.mockRejectedValue('服务器繁忙')
  await press('地图位置标记')
  await press('提交')
  const [sent] = api.saveProject.mock.lastCall as unknown as [object]
  expect(sent).toMatchObject({ address: '新址', county: undefined, city: undefined, province: undefined })
})

test('the kinds of parties that are missing can be added; a removed one is offered last', async () => {
  const { form, press, offered } = open(application)
  expect(form.findAll('.remove')).toHaveLength(1)
  await form.find('.remove').trigger('click')
  feedback.actionSheet.mockResolvedValue(1)
  await press('新增其他五方')
  expect(offered()).toEqual(['设计单位', '监理单位', '勘察单位'])
  expect(form.findAll('.party').at(-1)!.text()).toContain('监理单位')
  await press('新增其他五方')
  expect(offered()).toEqual(['设计单位', '勘察单位'])
})

test.each([
  ['an end before its start', { appBasicInformation: { startDate: '2026-05-02', endDate: '2026-05-01' } }],
  ['no type', { projectTypeId: '' }],
  ['a party without a name', { appProjectFiveList: [{ ...party, name: '' }] }],
  ['a party with a wrong code', { appProjectFiveList: [{ ...party, businessLicense: '1' }] }],
])('a project with %s is not sent to the review', async (_what, wrong) => {
  const { press } = open({ ...application, ...wrong } as ProjectApplication)
  await press('提交')
  expect(api.saveProject).not.toHaveBeenCalled()
  expect(feedback.toast).toHaveBeenCalledOnce()
})

test('an added party is asked for its code, which may be copied with blanks', async () => {
  const { form, press, codes } = open(application)
  await form.find('.remove').trigger('click')
  feedback.actionSheet.mockResolvedValue(0)
  await press('新增其他五方')
  await form.findAll('.party textarea').at(-1)!.setValue('丙')
  await press('提交')
  expect(feedback.toast).toHaveBeenLastCalledWith('请正确填写五方信息', { icon: 'error' })

  await codes().at(-1)!.setValue('91990106 ma2k4xq373')
  await press('提交')
  const sent = { name: '丙', businessLicense: '91990106MA2K4XQ373', error: false }
  expect(api.saveProject).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({
      appProjectFiveApplyList: expect.arrayContaining([expect.objectContaining(sent)]),
    }),
  )
})
