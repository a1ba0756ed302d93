import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import PictureUpload from './index.vue'

const choosePictures = vi.hoisted(() => vi.fn())
const uploadPhoto = vi.hoisted(() => vi.fn())
vi.mock('@/platform/device', async (load) => ({ ...(await load<object>()), choosePictures }))
vi.mock('@/utils/api/photos', () => ({ uploadPhoto }))
const removeFile = vi.hoisted(() => vi.fn())
vi.mock('@/platform/files', async (load) => ({ ...(await load<object>()), removeFile }))

/** Uploads that end when the test says so, by the path of their picture. */
let uploads: Record<string, { resolve: (address: string) => void; reject: (reason: unknown) => void }>
beforeEach(() => {
  uploads = {}
  uploadPhoto.mockImplementation(
    (path: string) => new Promise<string>((resolve, reject) => (uploads[path] = { resolve, reject })),
  )
})

async function choose(...paths: string[]) {
  choosePictures.mockResolvedValue(paths.map((path) => ({ path })))
  const box = mount(PictureUpload, { props: { max: 3 } })
  await box.find('.add').trigger('click')
  await flushPromises()
  return {
    box,
    held: () => box.emitted<[string[]]>('update:modelValue')?.at(-1)?.[0] ?? [],
    busy: () => box.emitted<[boolean]>('update:busy')?.at(-1)?.[0],
  }
}

test('only what arrived counts, in the order of the box', async () => {
  const { box, held, busy } = await choose('a', 'b', 'c')
  expect(box.find('.add').exists()).toBe(false)
  uploads.c!.resolve('/c')
  await flushPromises()
  uploads.a!.resolve('/a')
  await flushPromises()
  expect([held(), busy()]).toEqual([['/a', '/c'], true])

  uploads.b!.reject('文件过大')
  await flushPromises()
  expect([held(), busy()]).toEqual([['/a', '/c'], false])

  await box.find('.state').trigger('click')
  uploads.b!.resolve('/b')
  await flushPromises()
  expect(held()).toEqual(['/a', '/b', '/c'])
  expect(box.emitted('sending')).toEqual([['a'], ['b'], ['c'], ['b']])
})

test('a picture that is removed while it is on its way never counts', async () => {
  const { box, held } = await choose('a', 'b')
  await box.find('.remove').trigger('click')
  uploads.a!.resolve('/a')
  uploads.b!.resolve('/b')
  await flushPromises()
  expect(held()).toEqual(['/b'])
})

test('a photo of a face or a paper is gone from the phone once it has arrived, or with the form', async () => {
  vi.useFakeTimers()
  choosePictures.mockResolvedValue([{ path: 'a' }, { path: 'b' }])
  const box = mount(PictureUpload, { props: { personal: true } })
  await box.find('.add').trigger('click')
  await flushPromises()
  uploads.a!.resolve('/a')
  await flushPromises()
  vi.runAllTimers()
  expect(removeFile.mock.calls.map(([path]) => path)).toEqual(['a'])
  box.unmount()
  expect(removeFile.mock.calls.map(([path]) => path)).toEqual(['a', 'b'])
  vi.useRealTimers()
})
