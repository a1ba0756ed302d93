import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { inPage } from '@/platform/pages/testPage'
import { storage } from '@/platform/storage'
import FileBox from './index.vue'

const chooseFiles = vi.hoisted(() => vi.fn())
vi.mock('@/platform/device', async (load) => ({ ...(await load<object>()), chooseFiles }))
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
  chooseFiles.mockResolvedValue([{ name: 'b', size: 1, type: '', path: '_doc/b' }])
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
  expect(inForm({}).box.text()).not.toContain('b')
})
