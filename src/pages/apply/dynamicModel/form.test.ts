import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { NoReply } from '@/platform/network'
import { OverlayHost } from '@/platform/overlay'
import { closePage, pageKey, push, relaunch, type OpenPage } from '@/platform/pages'
import { topPage, useTable } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { PreviewExamineFlow } from '@/utils/api/approvals'
import { createModel, getConfigData, getModelInfo, updateModel } from '@/utils/api/models'
import { base64 } from '@/utils/qv'
import form from './form.vue'

vi.mock('@/utils/api/models')
vi.mock('@/utils/api/approvals')

const reply = <T>(data: T) => ({ code: 200, msg: '', data })
const field = (name: string) => ({
  __vModel__: name,
  __config__: { qvKey: 'input', label: name, showLabel: true },
})
const design = { fields: [field('name'), field('place')] }

beforeEach(() => {
  setActivePinia(createPinia())
  storage.set('userInfo', { userId: 1 })
  vi.mocked(getConfigData).mockResolvedValue(reply({ id: 'menu', formData: JSON.stringify(design) }))
  vi.mocked(PreviewExamineFlow).mockResolvedValue(reply(null))
  useTable(['records', 'form'].map((path) => ({ path, meta: {} })))
  relaunch('/records')
})

/** The page above the list, as somebody has it open. */
async function open(params: object) {
  const config = base64.encode(JSON.stringify({ modelId: 'm', btnType: 'btn_edit', ...params }), false)
  push('/form', { config })
  const page = topPage()!
  const shown = mount(form, { global: { provide: { [pageKey as symbol]: page } } })
  page.on('unload', () => void nextTick(() => shown.unmount()))
  await flushPromises()
  await vi.dynamicImportSettled()
  return { page, shown, tap: () => shown.get('.van-button--primary').trigger('click') }
}

async function leave(page: OpenPage) {
  await flushPromises()
  closePage(page)
  await vi.waitFor(() => expect(topPage()).not.toBe(page))
  await flushPromises()
}

test('a record whose reply got lost is looked for in the list, which asks anew', async () => {
  vi.mocked(createModel).mockRejectedValue(new NoReply('timeout', true))
  const asked = vi.fn()
  topPage()!.on('refresh', asked)
  const questions = mount(OverlayHost)
  const { page, tap } = await open({})
  await tap()
  await flushPromises()
  expect([vi.mocked(createModel), asked].map(({ mock }) => mock.calls.length)).toEqual([1, 0])
  await questions.get('form').trigger('submit')
  await leave(page)
  expect(asked).toHaveBeenCalledOnce()
  questions.unmount()
})

test.each([
  ['is sent', '东区', 1, ''],
  ['is held back by a change of a colleague, and that is said', '西区', 0, '同事刚刚也改了这条记录'],
])('a corrected record that is left before the first answer %s', async (_what, place, sent, told) => {
  vi.mocked(updateModel).mockReset().mockResolvedValue(reply(null))
  const record = (place: string) => reply({ id: '7', data: JSON.stringify({ name: '塔吊', place }) })
  vi.mocked(getModelInfo).mockResolvedValueOnce(record('东区'))
  const questions = mount(OverlayHost)
  const { page, shown, tap } = await open({ id: '7' })
  await shown.get('input').setValue('塔吊二号')

  let answer = () => {}
  vi.mocked(getModelInfo).mockReturnValueOnce(new Promise((done) => (answer = () => done(record(place)))))
  await tap()
  await flushPromises()
  await leave(page)
  answer()
  await flushPromises()
  expect(updateModel).toHaveBeenCalledTimes(sent)
  await vi.waitFor(() => expect(questions.text()).toContain(told))
  questions.unmount()
})

test.each([
  ['has it: the form closes', '塔吊二号', '塔吊二号', true],
  ['lacks it: the form stays', '塔吊二号', '塔吊', false],
  ['can tell: it stays where only its approval begins anew', '塔吊', '塔吊', false],
])(
  'after a lost reply the phone looks at once whether a corrected record %s',
  async (_what, typed, name, closes) => {
    // What may have arrived waits for whoever opens the same record again.
    const id = typed + name
    const record = (name: string) => reply({ id, data: JSON.stringify({ name, place: '东区' }) })
    vi.mocked(getModelInfo).mockResolvedValue(record('塔吊'))
    vi.mocked(updateModel)
      .mockReset()
      .mockImplementation(async () => {
        vi.mocked(getModelInfo).mockResolvedValue(record(name))
        throw new NoReply('timeout', true)
      })
    const { page, shown, tap } = await open({ id })
    await shown.get('input').setValue(typed)
    await tap()
    await flushPromises()
    await vi.waitFor(() => expect(topPage() !== page).toBe(closes))
    expect(updateModel).toHaveBeenCalledOnce()
  },
)
