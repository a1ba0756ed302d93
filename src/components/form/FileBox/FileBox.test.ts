import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import FileBox from './index.vue'

const chooseFiles = vi.hoisted(() => vi.fn())
vi.mock('@/platform/device', () => ({ chooseFiles, viewPictures: vi.fn() }))
const toast = vi.hoisted(() => vi.fn())
vi.mock('@/platform/feedback', () => ({ toast, reasonOf: String }))

const stored = (name: string) => ({ fileId: name, name })

function open(props: object = {}) {
  const send = vi.fn(async ({ name }: { name: string }) => stored(name))
  const box = mount(FileBox<{ fileId: string; name: string }>, {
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
