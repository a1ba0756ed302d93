import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import { secureDetail, type InspectionRecord } from '@/utils/api/inspections'
import InspectionDetail from './InspectionDetail.vue'

vi.mock('@/store/modules/project', () => ({ currentProject: async () => ({ projectId: '2001' }) }))
vi.mock('@/utils/api/inspections', async (original) => ({
  ...(await original<object>()),
  secureDetail: vi.fn(),
  secureCompant: async () => ({ code: 200, msg: '', data: [] }),
}))

test.each([
  ['待整改', { isZgr: true }, ['提交']],
  ['待整改', { isZgr: false }, []],
  ['待审核', { isZzr: true }, ['驳回', '通过']],
  ['已通过', { isZzr: true }, []],
])('%s with %j ends with %j, whatever the list below still says', async (zgStatusTxt, rights, buttons) => {
  const data = { id: '7', zgStatusTxt, ...rights } as InspectionRecord
  vi.mocked(secureDetail).mockResolvedValue({ code: 200, msg: '', data })
  const { global } = inPage({ id: '7' })
  const detail = mount(InspectionDetail, {
    props: { family: 'secure' },
    global,
  })
  await flushPromises()
  expect(detail.findAll('.van-button').map((button) => button.text())).toEqual(buttons)
})
