import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { anotherApiCall } from '@/common/common'
import { scanBack, scanFront } from '@/components/person/CardScanner/open'
import { modal } from '@/platform/feedback'
import { notice } from '@/platform/feedback/notice'
import { NoReply } from '@/platform/network'
import { closePage, openPaths, push, redirect } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { OpenPage } from '@/platform/pages/page'
import { writeQuery } from '@/platform/pages/query'
import { faceMatch } from '@/services/cloud'
import { keepUser, refreshUser } from '@/session'
import { uploadPhoto } from '@/utils/api/photos'
import capture from './capture.vue'
import index from './index.vue'

vi.mock('@/common/common')
vi.mock('@/components/person/CardScanner/open')
vi.mock('@/services/cloud')
vi.mock('@/services/facePhoto', () => ({
  useFacePhoto: (receive: (photo: string) => unknown) => () => receive('_doc/face.jpg'),
}))
vi.mock('@/session')
vi.mock('@/utils/api/photos')
vi.mock('@/platform/feedback', async (load) => ({ ...(await load<object>()), modal: vi.fn() }))
vi.mock('@/platform/pages', async (load) => ({
  ...(await load<object>()),
  ...{ closePage: vi.fn(), openPaths: vi.fn(), push: vi.fn(), redirect: vi.fn() },
}))

beforeEach(() => {
  vi.resetAllMocks()
  vi.mocked(openPaths).mockReturnValue(['pages/card/index'])
  vi.mocked(refreshUser).mockResolvedValue()
  vi.mocked(uploadPhoto).mockImplementation(async (picture) => `https://files.example/${String(picture)}`)
})

const said = () => notice.value?.text

function open(page: Component, query = {}) {
  const own = new OpenPage({ path: 'pages/card/index', meta: {} }, writeQuery(query))
  const wrapper = mount(page, { global: { provide: { [pageKey as symbol]: own } } })
  return async (button: string) => {
    notice.value = undefined
    const found = wrapper
      .findAll('button')
      .find((one) => `${one.attributes('aria-label')}${one.text()}`.includes(button))
    await found?.trigger('click')
    await flushPromises()
    return said()
  }
}

const front = { name: '孙启航', idNumber: '9901', nationality: '汉', address: '松枝镇', gender: 1 }
const record = { name: '孙启航', gender: 1, nation: '汉族', address: '松枝镇', idCardNo: '9901' }
const photos = {
  idCardFront: 'https://files.example/front',
  idCardBack: 'https://files.example/back',
  avater: '',
}

test('each side of the card stands for itself, and both are needed to go on', async () => {
  vi.mocked(scanFront).mockResolvedValue({ ...front, picture: 'front' })
  vi.mocked(scanBack).mockResolvedValue({ issueBY: '公安局', picture: 'back' })
  const tap = open(index)
  await tap('请扫描身份证背面')
  expect(await tap('下一步')).toBe('请重新上传身份证正面')

  vi.mocked(uploadPhoto).mockRejectedValueOnce(new NoReply('unreachable'))
  expect(await tap('请扫描身份证正面')).toBe('网络请求失败')
  expect(await tap('下一步')).toBe('请重新上传身份证正面')
  await tap('上传失败，点击重试')
  await tap('下一步')
  expect(push).toHaveBeenCalledWith('/pages/card/complete', { dataItem: { ...record, ...photos } })

  await tap('请扫描身份证背面：删除照片')
  expect(await tap('下一步')).toBe('请重新上传身份证')
})

const verify = () => open(capture, { dataItem: { ...record, ...photos } })('人脸抓拍并完成认证')
const user = { id: '1', realNameState: 'Y' }
const saved = { code: 200, msg: '', data: user } as Awaited<ReturnType<typeof anotherApiCall>>

test('a face that matches the card is saved with it, and the user record is replaced', async () => {
  vi.mocked(faceMatch).mockResolvedValue(true)
  vi.mocked(anotherApiCall).mockResolvedValue(saved)
  expect(await verify()).toBe('实名成功')
  const avater = 'https://files.example/_doc/face.jpg'
  expect(faceMatch).toHaveBeenCalledWith(avater, photos.idCardFront)
  expect(vi.mocked(anotherApiCall).mock.lastCall?.[0]).toMatchObject({ ...record, avater, type: 'loginReal' })
  expect(redirect).toHaveBeenCalledWith('/pages/staging/index')
  expect(keepUser).toHaveBeenCalledWith(user)
})

test('whoever went back while it was saved is verified, and stays where they are', async () => {
  vi.mocked(faceMatch).mockResolvedValue(true)
  vi.mocked(anotherApiCall).mockResolvedValue(saved)
  vi.mocked(openPaths).mockReturnValue(['pages/staging/index'])
  expect(await verify()).toBe('实名成功')
  expect(keepUser).toHaveBeenCalledWith(user)
  expect(redirect).not.toHaveBeenCalled()
})

test('a face that does not match saves nothing', async () => {
  vi.mocked(faceMatch).mockResolvedValue(false)
  expect(await verify()).toBe('比对失败')
  expect(anotherApiCall).not.toHaveBeenCalled()
})

test('a photo that did not arrive is told in a notice that goes by itself', async () => {
  vi.mocked(uploadPhoto).mockRejectedValue(new NoReply('unreachable'))
  expect(await verify()).toBe('无法连接到服务器，请检查网络')
  expect(notice.value?.loading).toBeFalsy()
  expect(modal).not.toHaveBeenCalled()
})

test('a refused verification says why and starts over with the card', async () => {
  vi.mocked(faceMatch).mockResolvedValue(true)
  vi.mocked(anotherApiCall).mockRejectedValue('该身份证已被其他账号实名')
  await verify()
  expect(modal).toHaveBeenCalledWith({ title: '提示', content: '该身份证已被其他账号实名' })
  expect(closePage).toHaveBeenCalledWith(expect.any(OpenPage), 2)
  expect(redirect).not.toHaveBeenCalled()
})

test.each([
  ['found no connection', () => Promise.reject(new NoReply('unreachable'))],
  ['was not saved', () => Promise.resolve({ ...saved, code: 0 })],
])('a verification that %s can be sent again as it is', async (_why, first) => {
  vi.mocked(faceMatch).mockResolvedValue(true)
  vi.mocked(anotherApiCall).mockImplementationOnce(first).mockResolvedValue(saved)
  vi.mocked(modal).mockImplementation(async ({ confirm }) => {
    await confirm?.('')
    return { confirmed: true }
  })
  expect(await verify()).toBe('实名成功')
  expect(closePage).not.toHaveBeenCalled()
  expect(uploadPhoto).toHaveBeenCalledOnce()
})
