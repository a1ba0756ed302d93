import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, reactive } from 'vue'
import { inPage } from '@/platform/pages/testPage'
import { storage } from '@/platform/storage'
import { useDraft } from './draft'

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

function open(begin: Company = { name: '', photos: [] }, query = {}) {
  const { page, global } = inPage(query)
  let form = begin
  const Form = defineComponent({
    setup() {
      form = useDraft(reactive(begin))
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
