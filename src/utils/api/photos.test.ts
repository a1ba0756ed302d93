/*
 * Checks `uploadPhoto` with the network and the session replaced, so that `sendFile` between them
 * runs for real. Each test first sets the server's answer, then looks at the result or at what was
 * handed to `upload`.
 */
import { expect, test, vi } from 'vitest'
import { upload } from '@/platform/network'
import { uploadPhoto } from './photos'

vi.mock('@/platform/network', () => ({ upload: vi.fn() }))
const refuseLogin = vi.hoisted(() => vi.fn())
// `forThisLogin` hands its step through unchanged, so only `refuseLogin` records what an expired
// login sets off.
vi.mock('@/session', () => ({ token: () => 't1', forThisLogin: <T>(step: T) => step, refuseLogin }))

const answers = (body: unknown) => vi.mocked(upload).mockResolvedValue({ status: 200, body })
const fileUrl = 'https://files.example/1.jpg'

test.each([
  { code: 200, data: { fileUrl, success: true } },
  { code: '200', data: { fileUrl } },
])('a stored photo has an address: %j', async (reply) => {
  answers(reply)
  expect(await uploadPhoto('_doc/1.jpg')).toBe(fileUrl)
})

// In turn: a refusal with its own message, an address marked as failed, a reply without an
// address, and a body that isn't JSON. Without a message the general text is thrown.
test.each([
  [{ code: 500, msg: '文件过大', data: null }, '文件过大'],
  [{ code: 200, data: { fileUrl, success: false } }, '上传失败，请重试'],
  [{ code: 200, data: {} }, '上传失败，请重试'],
  ['<html>', '上传失败，请重试'],
])('a photo that was not stored says so: %j', async (reply, reason) => {
  answers(reply)
  await expect(uploadPhoto('_doc/1.jpg')).rejects.toBe(reason)
})

test('a picture held as the text of an address is sent as a file', async () => {
  answers({ code: 200, data: { fileUrl } })
  await uploadPhoto(`data:image/png;base64,${btoa('picture')}`)
  // The mock keeps the calls of earlier tests, so the last one is taken.
  const file = vi.mocked(upload).mock.lastCall?.[0].file as Blob
  expect(await file.text()).toBe('picture')
})

test("only the change of a worker's photo shows who is signed in", async () => {
  answers({ code: 200, data: { fileUrl } })
  await uploadPhoto('_doc/1.jpg', { path: '/project-api/project-personnel/upload-update-pic/7' })
  expect(vi.mocked(upload).mock.lastCall?.[0].headers).toMatchObject({ token: 't1' })
  await uploadPhoto('_doc/1.jpg')
  expect(vi.mocked(upload).mock.lastCall?.[0].headers).toBeUndefined()
})

test('a login that has expired ends with the photo that was sent with it, and with no other', async () => {
  answers({ code: 401, msg: '登录已过期', data: null })
  await expect(uploadPhoto('_doc/1.jpg')).rejects.toBe('登录已过期')
  // This must be checked before the worker's photo is sent, since that upload calls the same mock.
  expect(refuseLogin).not.toHaveBeenCalled()
  const path = '/project-api/project-personnel/upload-update-pic/7'
  await expect(uploadPhoto('_doc/1.jpg', { path })).rejects.toBe('登录已过期')
  expect(refuseLogin).toHaveBeenCalledOnce()
})
