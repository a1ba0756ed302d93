import { beforeEach, expect, test, vi } from 'vitest'
import { notice } from '@/platform/feedback/notice'
import { handleDownloadFile, uploadIMage } from './longPressImage'

const { upload, download, push } = vi.hoisted(() => ({ upload: vi.fn(), download: vi.fn(), push: vi.fn() }))
vi.mock('@/platform/network', async (original) => ({ ...(await original<object>()), upload, download }))
vi.mock('@/platform/pages', async (original) => ({
  ...(await original<object>()),
  push,
  topPage: () => undefined,
}))

beforeEach(() => void (notice.value = undefined))

test('a long-pressed picture becomes the attachment of a new task', async () => {
  const img = 'https://site.example/a.jpg?size=1&x=2'
  download.mockResolvedValueOnce('_doc/a.jpg')
  await handleDownloadFile(img)
  expect(push).toHaveBeenCalledWith('/pages/news/task/addTask', {
    data: { uploadImg: '_doc/a.jpg', img, planId: '' },
  })
  expect(notice.value).toBeUndefined()

  download.mockRejectedValueOnce(new Error())
  await handleDownloadFile(img)
  expect(notice.value?.text).toBe('异常，请稍后再试')
})

test.each([
  ['accepted', { status: 200, body: { code: 200 } }, undefined],
  ['refused', { status: 200, body: { code: 500, msg: '' } }, '上传失败'],
])('an upload that is %s says so', async (_how, reply, said) => {
  upload.mockResolvedValueOnce(reply)
  await uploadIMage({ dialogId: 3, filePath: '_doc/a.jpg' })
  expect(notice.value?.text).toBe(said)
})
