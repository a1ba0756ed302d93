import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import { secureDSH, secureDetail, type InspectionRecord } from '@/utils/api/inspections'
import AnswerForm from './AnswerForm.vue'
import InspectionDetail from './InspectionDetail.vue'

vi.mock('@/store/modules/project', () => ({ currentProject: async () => ({ projectId: '2001' }) }))
vi.mock('@/utils/api/inspections', async (original) => ({
  ...(await original<object>()),
  secureDetail: vi.fn(),
  secureDSH: vi.fn(),
  secureCompant: async () => ({ code: 200, msg: '', data: [] }),
}))

const serverHas = (record: Partial<InspectionRecord>) =>
  vi.mocked(secureDetail).mockResolvedValue({ code: 200, msg: '', data: record as InspectionRecord })

function open(record: Partial<InspectionRecord>) {
  serverHas(record)
  const { page, global } = inPage({ id: '7' })
  page.visible = true
  return mount(InspectionDetail, { props: { family: 'secure' }, global })
}
const buttonsOf = (detail: ReturnType<typeof open>) =>
  detail.findAll('.van-button').map((button) => button.text())

test.each([
  ['待整改', { isZgr: true }, ['提交']],
  ['待整改', { isZgr: false }, []],
  ['待审核', { isZzr: true }, ['驳回', '通过']],
  ['已通过', { isZzr: true }, []],
])('%s with %j ends with %j, whatever the list below still says', async (zgStatusTxt, rights, buttons) => {
  const detail = open({ zgStatusTxt, ...rights })
  await flushPromises()
  expect(buttonsOf(detail)).toEqual(buttons)
})

test('one that was sent back still says why', async () => {
  const detail = open({ zgStatusTxt: '待整改', zgDescription: '已整改', replyDescription: '照片看不清' })
  await flushPromises()
  expect(detail.text()).toContain('照片看不清')
})

test('whoever is refused, as a colleague was faster, sees what the record has come to', async () => {
  const detail = open({ zgStatusTxt: '待审核', isZzr: true })
  await flushPromises()
  vi.mocked(secureDSH).mockRejectedValue('该巡检已审核')
  serverHas({ zgStatusTxt: '已通过', replyDescription: '同意' })
  await expect(
    detail.findComponent(AnswerForm).props().send?.({ description: '好', pics: '[]' }),
  ).rejects.toBe('该巡检已审核')
  await flushPromises()
  expect(buttonsOf(detail)).toEqual([])
  expect(detail.text()).toContain('同意')
})
