import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import { storage } from '@/platform/storage'
import FileBox from './index.vue'

const { chooseFiles, choosePictures, lighten } = vi.hoisted(() => ({
  chooseFiles: vi.fn(),
  choosePictures: vi.fn(),
  lighten: vi.fn(),
}))
vi.mock('@/platform/device', async (load) => ({
  ...(await load<object>()),
  chooseFiles,
  choosePictures,
  lighten,
}))
const toast = vi.hoisted(() => vi.fn())
vi.mock('@/platform/feedback', () => ({ toast, reasonOf: String }))

const stored = (name: string) => ({ fileId: name, name })

function open({ global, ...props }: { global?: object } & Record<string, unknown> = {}) {
  const send = vi.fn(async ({ name }: { name: string }) => stored(name))
  const box = mount(FileBox<{ fileId: string; name: string }>, {
    global,
    props: { modelValue: [stored('a')], send, lineOf: ({ name }) => ({ name }), ...props },
  })
  const held = () =>
    box
      .emitted<[{ name: string }[]]>('update:modelValue')
      ?.at(-1)?.[0]
      .map(({ name }) => name)
  return { box, send, held }
}

test('what may not go is said, and the rest is sent', async () => {
  chooseFiles.mockResolvedValue([
    { name: 'big', size: 11, type: '' },
    { name: 'b', size: 10, type: '' },
  ])
  const { box, send, held } = open({ largest: 10 })
  await box.get('.add').trigger('click')
  await flushPromises()
  expect([send.mock.calls.length, held()]).toEqual([1, ['a', 'b']])
  expect(toast).toHaveBeenCalledWith('big超过10.00 B，不能上传')
})

test('a photo is there as soon as it is chosen, and is made smaller when it is its turn', async () => {
  const photo = (name: string) => ({ name, path: name, size: 20, type: 'image/jpeg', original: true })
  const turns: { resolve: (file: object) => void; reject: (reason: string) => void }[] = []
  lighten.mockImplementation(() => new Promise((resolve, reject) => turns.push({ resolve, reject })))
  choosePictures.mockResolvedValue([photo('b'), photo('c'), photo('d')])
  const { box, send, held } = open({ pictures: true, max: 4, largest: 10 })
  await box.get('.add').trigger('click')
  await flushPromises()
  expect(box.findAll('.state').map((state) => state.text())).toEqual(['处理中', '处理中', '处理中'])
  expect(box.find('.add').exists()).toBe(false)
  expect([turns.length, send.mock.calls.length]).toEqual([1, 0])

  turns[0]!.reject('暂时不支持heic格式的图片')
  await flushPromises()
  expect(toast).toHaveBeenCalledWith('暂时不支持heic格式的图片')
  turns[1]!.resolve({ name: 'c', size: 10 })
  await flushPromises()
  expect([held(), box.findAll('.state').length, turns.length]).toEqual([['a', 'c'], 1, 3])
})

test('a file stays until it is removed where it is stored', async () => {
  const remove = vi
    .fn()
    .mockResolvedValueOnce(false)
    .mockRejectedValueOnce('服务器繁忙')
    .mockResolvedValue({})
  const { box, held } = open({ remove })
  for (const after of [undefined, undefined, []]) {
    await box.get('.remove').trigger('click')
    await flushPromises()
    expect(held()).toEqual(after)
  }
  expect(toast).toHaveBeenCalledWith('服务器繁忙')
})

test('a file that is fixed offers no way to remove it', () => {
  const { box } = open({
    modelValue: [stored('a'), stored('b')],
    lineOf: ({ name = '' }) => ({ name, fixed: name === 'a' }),
  })
  expect(box.findAll('.remove').map((one) => one.attributes('aria-label'))).toEqual(['删除b'])
})

test('what is on its way outlives a change of the form', async () => {
  let arrive = (_file: object) => {}
  chooseFiles.mockResolvedValue([{ name: 'b', size: 1, type: '' }])
  const { box, held } = open({ send: () => new Promise((resolve) => (arrive = resolve)) })
  await box.get('.add').trigger('click')
  await flushPromises()
  await box.setProps({ modelValue: [stored('c')] })
  arrive(stored('b'))
  await flushPromises()
  expect(held()).toEqual(['c', 'b'])
})

test('what was not sent when the phone closed the app comes back, and goes out unless others may have it', async () => {
  storage.set('tocken', 'ann')
  lighten.mockReturnValue(new Promise(() => {}))
  const large = { name: 'c', size: 1, type: '', path: '_doc/c', original: true }
  chooseFiles.mockResolvedValue([{ name: 'b', size: 1, type: '', path: '_doc/b' }, large])
  const inForm = (props: object) => open({ ...props, global: inPage({ id: '7' }).global })
  const first = inForm({ send: () => new Promise(() => {}) })
  await first.box.get('.add').trigger('click')
  await flushPromises()

  const shared = inForm({ shared: true })
  await flushPromises()
  expect([shared.send.mock.calls.length, shared.box.text()]).toEqual([0, expect.stringContaining('点击重试')])
  expect(inForm({ personal: true }).box.text()).not.toContain('b')

  const again = inForm({})
  await flushPromises()
  expect(again.held()).toEqual(['a', 'b'])
  // What the phone may have failed at waits for a tap.
  expect(again.box.findAll('.state').map((state) => state.text())).toEqual(['上传失败，点击重试'])
  expect(inForm({}).box.text()).not.toContain('b')
})
