import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, reactive } from 'vue'
import { writing } from '@/platform/network'
import { inPage } from '@/platform/pages/testPage'
import { storage } from '@/platform/storage'
import { useDraft, type DraftPlace } from './draft'
import { sendFrom } from './outgoing'

const [modal, mayLeave, isAsking] = vi.hoisted(() => [vi.fn(), vi.fn(), vi.fn(() => false)])
vi.mock('@/platform/feedback', () => ({ modal, mayLeave, isAsking }))
const closePage = vi.hoisted(() => vi.fn())
vi.mock('@/platform/pages', async (original) => ({ ...(await original<object>()), closePage }))

beforeEach(() => {
  localStorage.clear()
  storage.set('tocken', 'ann')
})

interface Company {
  id?: string
  name: string
  photos: string[]
}

function open(begin: Company = { name: '', photos: [] }, query = {}, place?: DraftPlace) {
  const { page, global } = inPage(query)
  let form = begin
  const Form = defineComponent({
    setup() {
      form = useDraft(reactive(begin), place)
      return () => undefined
    },
  })
  const wrapper = mount(Form, { global })
  return { page, form, close: () => wrapper.unmount() }
}

test('what was typed outlives the app, but not the page, and gets into no other form', async () => {
  const { form } = open()
  form.name = '甲公司'
  form.photos.push('/licence.jpg')
  await flushPromises()

  expect(open({ id: '7', name: '乙公司', photos: [] }).form.name).toBe('乙公司')
  expect(open(undefined, { id: '8' }).form.name).toBe('')
  const again = open()
  expect(again.form).toEqual({ name: '甲公司', photos: ['/licence.jpg'] })
  again.close()
  expect(open().form).toEqual({ name: '', photos: [] })
})

test('a text that stays is there for whoever returns, until it was sent', async () => {
  const at = (title: string) => open(undefined, { id: '7', title }, { stays: true, of: '7' })
  const first = at('塔吊')
  first.form.name = '大家辛苦 明天'
  await flushPromises()
  first.close()
  const again = at('塔吊（已改名）')
  expect(again.form.name).toBe('大家辛苦 明天')
  for (const left of ['大家辛苦 明天', '明天', '']) {
    const { page, form, close } = at('塔吊')
    const settle = sendFrom(page, '评论')
    close()
    form.name = left
    settle('done')
    expect(at('塔吊').form.name).toBe(left)
  }
})

test('nobody loses a filled form by a wrong tap', async () => {
  const { page, form } = open()
  expect(page.holdsBack()).toBe(false)
  form.name = '甲公司'
  for (const [confirmed, closed] of [
    [false, 0],
    [true, 1],
  ] as const) {
    mayLeave.mockResolvedValueOnce(confirmed)
    expect(page.holdsBack()).toBe(true)
    await flushPromises()
    expect(closePage).toHaveBeenCalledTimes(closed)
  }
})

test('what is written after a lost reply was looked into is a new text', async () => {
  const { page, form } = open()
  form.name = '甲公司'
  await flushPromises()
  sendFrom(page, '我的企业')('unknown')
  expect(page.holdsBack()).toBe(false)
  form.name = ''
  await flushPromises()
  form.name = '乙公司'
  mayLeave.mockResolvedValueOnce(false)
  expect(page.holdsBack()).toBe(true)
})

test('a form that the phone closes may have arrived only after its question was answered', async () => {
  const { page, form } = open()
  form.name = '甲公司'
  sendFrom(page, '我的企业')
  modal.mockReset().mockResolvedValue({ confirmed: false })
  for (const asking of [true, false]) {
    isAsking.mockReturnValue(asking)
    writing.emit()
    await flushPromises()
    expect(open().form.name).toBe('甲公司')
    expect(modal).toHaveBeenCalledTimes(asking ? 0 : 1)
  }
})

test('the question goes with the page, which a submission closes when it arrives', async () => {
  const { page, form, close } = open()
  form.name = '甲公司'
  mayLeave.mockResolvedValueOnce(false)
  page.holdsBack()
  const end = mayLeave.mock.lastCall?.[0] as AbortSignal
  expect(end.aborted).toBe(false)
  close()
  expect(end.aborted).toBe(true)
})
