import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { defineComponent, h, nextTick, reactive } from 'vue'
import { choosePictures } from '@/platform/device'
import { CalledOff } from '@/platform/network'
import { uploadPhoto } from '@/utils/api/photos'
import PictureUpload from '../PictureUpload/index.vue'
import FormRow from '../FormRow/index.vue'
import NumberBox from '../NumberBox/index.vue'
import FormFrame from './index.vue'
import { useSend } from '@/composables/submit'
import type { Rule } from './rules'

const toast = vi.hoisted(() => vi.fn())
vi.mock('@/platform/feedback', () => ({ toast, reasonOf: String }))
vi.mock('@/platform/device')
vi.mock('@/utils/api/photos')

function form() {
  const record = reactive({ name: '', code: '' })
  const save = vi.fn()
  const submit = useSend(save, { letter: { state: 'typed' } })
  const page = mount(
    defineComponent(() => () => {
      const rules: Rule[] = [
        ['code', !!record.code, '请填写证号', '请全部填写'],
        ['name', !!record.name, '请填写名称'],
      ]
      return h(FormFrame, { rules, submit }, () => [
        h(FormRow, { label: '名称', name: 'name' }, () => h('input', { class: 'name' })),
        h(FormRow, { label: '证号', name: 'code' }, () => h('input', { class: 'code' })),
      ])
    }),
  )
  const send = async () => {
    await page.find('button').trigger('click')
    await flushPromises()
  }
  const marks = () => page.findAll('.mistake').map((mark) => mark.text())
  return { record, save, page, marks, send }
}

test('what is missing is marked at its row, and the first broken rule is said', async () => {
  const { record, save, marks, send } = form()
  expect(marks()).toEqual([])

  await send()
  expect(marks()).toEqual(['请填写名称', '请填写证号'])
  expect(toast).toHaveBeenCalledExactlyOnceWith('请全部填写', { icon: 'error' })
  expect(save).not.toHaveBeenCalled()

  record.code = '1'
  record.name = 'a'
  await nextTick()
  expect(marks()).toEqual([])
  await send()
  expect(save).toHaveBeenCalledOnce()
})

test('a field that was left empty is marked, the others wait', async () => {
  const { page, marks } = form()
  await page.find('.name').trigger('focusout')
  expect(marks()).toEqual(['请填写名称'])
})

test('nothing is sent while a photo is on its way or has failed, whatever the page does for it', async () => {
  const save = vi.fn()
  const submit = useSend(save, { letter: { state: 'typed' } })
  const page = mount(() => h(FormFrame, { rules: [], submit }, () => h(PictureUpload)))
  const send = async () => {
    await page.findAll('button').at(-1)!.trigger('click')
    return save.mock.calls.length ? 'sent' : toast.mock.lastCall?.[0]
  }
  let fail = (_reason: string) => {}
  vi.mocked(choosePictures).mockResolvedValue([{ path: 'a' }] as Awaited<ReturnType<typeof choosePictures>>)
  vi.mocked(uploadPhoto).mockReturnValueOnce(new Promise((_, reject) => (fail = reject)))
  await page.find('.add').trigger('click')
  await flushPromises()
  expect(await send()).toBe('照片正在上传，请稍候')
  fail('文件过大')
  await flushPromises()
  expect(await send()).toBe('有照片上传失败，请重试或删除')
  await page.find('.remove').trigger('click')
  expect(await send()).toBe('sent')
})

test.each([
  ['beyond its bound waits until it was seen', '45', '31.0', '出勤(天)最多31'],
  ['that is only rounded goes out', '4.26', '4.3', undefined],
  ['that nobody typed stays as it is', undefined, '3374.97', undefined],
])('a number %s', async (_what, typed, stored, said) => {
  const record = reactive({ days: '3374.97' })
  const save = vi.fn()
  const submit = useSend(save, { letter: { state: 'typed' } })
  const box = () =>
    h(NumberBox, {
      ...{ modelValue: record.days, max: 31, precision: 1, unit: '天' },
      'onUpdate:modelValue': (days) => (record.days = String(days)),
    })
  const page = mount(() => h(FormFrame, { rules: [], submit }, () => h(FormRow, { label: '出勤' }, box)))
  const input = page.get('input')
  const tap = async () => {
    window.dispatchEvent(new Event('pointerdown'))
    await input.trigger('blur')
    await page.get('button').trigger('click')
    await flushPromises()
  }
  await input.trigger('focus')
  if (typed) await input.setValue(typed)
  toast.mockClear()
  await tap()
  expect([record.days, toast.mock.lastCall?.[0]]).toEqual([stored, said])
  expect(save).toHaveBeenCalledTimes(said ? 0 : 1)
  if (said) await tap()
  expect(save).toHaveBeenCalledOnce()
})

test('whoever looks at a form first can correct it or call the sending off, and a mistake says where it is', async () => {
  const record = reactive({ name: '' })
  const save = vi.fn()
  const submit = useSend(save, { letter: { state: 'typed' } })
  const rules = (): Rule[] => [['name', !!record.name, '请填写名称']]
  const before = vi.fn(async () => rules())
  before.mockRejectedValueOnce(new CalledOff())
  const onMistake = vi.fn()
  const page = mount(() => h(FormFrame, { rules: rules(), submit, before, onMistake }, () => []))
  const send = async () => {
    await page.find('button').trigger('click')
    await flushPromises()
  }
  await send()
  expect([onMistake, save].map((one) => one.mock.calls.length)).toEqual([0, 0])

  await send()
  expect(onMistake).toHaveBeenCalledExactlyOnceWith('name')

  before.mockImplementationOnce(async () => {
    // Whoever leaves meanwhile sees no more of it.
    page.unmount()
    record.name = 'corrected'
    return rules()
  })
  await send()
  expect(save).toHaveBeenCalledOnce()
})
