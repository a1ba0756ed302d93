import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, reactive } from 'vue'
import { inPage } from '@/platform/pages/testPage'
import { storage } from '@/platform/storage'
import { useDraft, type DraftPlace } from './draft'
import { sendFrom } from './outgoing'

const modal = vi.hoisted(() => vi.fn())
vi.mock('@/platform/feedback', () => ({ modal }))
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

test('a text that stays is there for whoever returns, until it has arrived', async () => {
  const at = (title: string) => open(undefined, { id: '7', title }, { stays: true, of: '7' })
  const first = at('塔吊')
  first.form.name = '大家辛苦'
  await flushPromises()
  first.close()
  const again = at('塔吊（已改名）')
  expect(again.form.name).toBe('大家辛苦')
  const settle = sendFrom(again.page, '评论')
  again.close()
  expect(localStorage.length).toBe(2)
  settle('done')
  const next = at('塔吊')
  expect(next.form.name).toBe('')

  next.form.name = '大家辛苦 明天'
  await flushPromises()
  const settleFirst = sendFrom(next.page, '评论')
  next.close()
  next.form.name = '明天'
  settleFirst('done')
  expect(at('塔吊').form.name).toBe('明天')
})

test('nobody loses a filled form by a wrong tap', async () => {
  const { page, form } = open()
  expect(page.holdsBack()).toBe(false)
  form.name = '甲公司'
  for (const [confirmed, closed] of [
    [false, 0],
    [true, 1],
  ] as const) {
    modal.mockResolvedValueOnce({ confirmed })
    expect(page.holdsBack()).toBe(true)
    await flushPromises()
    expect(closePage).toHaveBeenCalledTimes(closed)
  }
})

test('the question goes with the page, which a submission closes when it arrives', async () => {
  const { page, form, close } = open()
  form.name = '甲公司'
  modal.mockResolvedValueOnce({ confirmed: false })
  page.holdsBack()
  const end = modal.mock.lastCall?.[1] as AbortSignal
  expect(end.aborted).toBe(false)
  close()
  expect(end.aborted).toBe(true)
})
