/*
 * Taps the shutter of a mocked camera whose photo is really kept as a file, then looks at who got
 * the path and whether the file can still be read. While the view is mounted the listener gets
 * both path and 'shutter'; once it is unmounted, nothing is handed over and the file is gone.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { liveCamera, type LiveCamera } from '@/platform/device'
import { keepFile, readFile } from '@/platform/files'
import CameraView from './index.vue'

vi.mock('@/platform/device')

test.each([
  ['is handed over', false],
  ['does not stay on the phone when the camera was closed meanwhile', true],
])('a photo %s', async (_what, closed) => {
  let path = ''
  const photo = async () => (path = await keepFile(new Blob(['ID card'])))
  vi.mocked(liveCamera).mockResolvedValue({ photo, stop() {} } as Partial<LiveCamera> as LiveCamera)
  const handed = vi.fn()
  const camera = mount(CameraView, { props: { hint: '', onPhoto: handed } })
  await flushPromises()
  // Not awaited, so that the unmount comes while the photo is still being kept.
  void camera.get('[aria-label=拍照]').trigger('click')
  if (closed) camera.unmount()
  await flushPromises()
  expect([handed.mock.calls, !!(await readFile(path))]).toEqual(
    closed ? [[], false] : [[[path, 'shutter']], true],
  )
})
