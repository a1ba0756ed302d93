/*
 * Mounts the form, loses the reply to its first report and taps the last button twice. Whether the
 * report goes out a second time depends on the list: a report with the same words and photos means
 * that it has arrived.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import PictureUpload from '@/components/form/PictureUpload/index.vue'
import { modal } from '@/platform/feedback'
import { NoReply } from '@/platform/network'
import { inPage } from '@/platform/pages/testPage'
import { randomAdd, randomList, type SnapshotReport } from '@/utils/api/inspections'
import { $refreshAndToPrev } from '@/utils/app'
import RandomclapAdd from './index.vue'

vi.mock('@/platform/feedback', async (load) => ({ ...(await load<object>()), modal: vi.fn() }))
vi.mock('@/store/modules/project', () => ({ currentDetail: async () => ({ id: '2001' }) }))
vi.mock('@/utils/app', async (load) => ({ ...(await load<object>()), $refreshAndToPrev: vi.fn() }))
vi.mock('@/utils/api/inspections', async (load) => ({
  ...(await load<object>()),
  randomAdd: vi.fn(),
  randomList: vi.fn(),
}))

const report = (content: string, medias: SnapshotReport['medias']) =>
  ({ content, medias, userName: '匿名用户' }) as SnapshotReport

// The last value is how often the report is sent. The first case must match although the list has
// another kind of line break and one photo as an object, and the text typed below ends in a blank.
test.each([
  ['is in the list', [report('积水', ['/0']), report('积水\r\n很滑', [{ pic: '/1' }, '/2'])], 1],
  ['has other words', [report('很滑', ['/1', '/2'])], 2],
  ['has other photos', [report('积水\n很滑', ['/1', '/3']), report('积水\n很滑', null)], 2],
])(
  'a report whose reply was lost goes out again unless it has arrived: one %s',
  async (_case, data, sent) => {
    vi.clearAllMocks()
    vi.mocked(modal).mockResolvedValue({ confirmed: false })
    // Just the first sending fails; a second one goes through.
    vi.mocked(randomAdd).mockRejectedValueOnce(new NoReply('timeout', true))
    vi.mocked(randomList).mockResolvedValue({ code: 200, msg: '', data })
    const form = mount(RandomclapAdd, { global: inPage().global })
    await form.get('textarea').setValue('积水\n很滑 ')
    form.getComponent(PictureUpload).vm.$emit('update:modelValue', ['/1', '/2'])
    await flushPromises()
    for (const _time of [1, 2]) {
      await form.findAll('button').at(-1)!.trigger('click')
      await flushPromises()
    }
    expect(randomAdd).toHaveBeenCalledTimes(sent)
    // The form is left once in each case, whether the report was found or sent again.
    expect($refreshAndToPrev).toHaveBeenCalledOnce()
    form.unmount()
  },
)
