import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { modal, toast } from '@/platform/feedback'
import { push, redirect } from '@/platform/pages'
import { inPage } from '@/platform/pages/testPage'
import { faceMatch } from '@/services/cloud'
import { DeleGate, UpGate } from '@/utils/api/gates'
import { uploadPhoto } from '@/utils/api/photos'
import FacePage from './FacePage.vue'
import GateCommands from './GateCommands.vue'

vi.mock('@/services/cloud')
vi.mock('@/services/facePhoto', () => ({
  useFacePhoto: (receive: (photo: string) => unknown) => () => receive('_doc/new.jpg'),
}))
vi.mock('@/utils/api/photos')
vi.mock('@/platform/pages', async (load) => ({ ...(await load<object>()), push: vi.fn(), redirect: vi.fn() }))
vi.mock('@/platform/feedback', async (load) => ({
  ...(await load<object>()),
  modal: vi.fn(),
  toast: vi.fn(),
}))
vi.mock('@/utils/api/gates', () => {
  const gates = ['a', 'b'].map((id) => ({ id, equipmentSn: `s${id}`, equipmentName: id }))
  return {
    gateList: async () => ({ code: 200, data: { list: gates } }),
    listEquipmentOnline: async () => ({ code: 200, data: null }),
    UpGate: vi.fn(async () => ({ code: 0 })),
    DeleGate: vi.fn(async () => ({ code: 0 })),
  }
})

enableAutoUnmount(afterEach)
beforeEach(() => {
  vi.mocked(uploadPhoto).mockImplementation(async (_photo, { path = '/oss' } = {}) => `http://files${path}`)
})

async function open(component: typeof FacePage | typeof GateCommands, props: object) {
  const { global } = inPage()
  const wrapper = mount(component as typeof FacePage, {
    props: props as never,
    global,
  })
  await flushPromises()
  return async (text: string) => {
    await wrapper
      .findAll('button')
      .find((button) => button.text().includes(text))!
      .trigger('click')
    await flushPromises()
  }
}

const worker = { personnelId: '7', name: '陈铁柱', workRoleName: '木工', departmentName: '甲公司' }
const stored = '/project-api/project-personnel/upload-update-pic/7'

test.each([
  ["a stranger's photo is not kept", 'http://old', false, 'http://old', '比对失败'],
  ["the worker's own photo is", 'http://old', true, `http://files${stored}`, '人脸识别成功'],
  [
    'so is a first photo, which nothing can be compared with',
    '',
    false,
    `http://files${stored}`,
    '照片已保存',
  ],
])('%s, and the gates get the photo as it is then', async (_case, avatar, matches, picture, said) => {
  vi.mocked(faceMatch).mockResolvedValue(matches)
  const press = await open(FacePage, { worker: { ...worker, avatar } })
  await press('重新拍照')
  expect(vi.mocked(toast).mock.lastCall?.[0]).toBe(said)
  await press('下发人脸到闸机')
  expect(UpGate).toHaveBeenCalledExactlyOnceWith({
    equipments: [
      { equipmentId: 'a', equipmentSn: 'sa' },
      { equipmentId: 'b', equipmentSn: 'sb' },
    ],
    personnels: [{ userId: '7', userName: '陈铁柱', picture }],
  })
  expect(redirect).toHaveBeenCalledWith('/pages/staging/face/popup/index', { count: 2, without: '' })
})

test('whoever has no photo is left out and named; deleting takes everybody, once it is confirmed', async () => {
  const people = ['http://a', 'http://b', ''].map((picture, id) => ({
    userId: `${id}`,
    userName: `人${id}`,
    picture,
  }))
  const press = await open(GateCommands, { people, canDelete: true })
  await press('下发人脸到闸机')
  expect(push).toHaveBeenLastCalledWith('/pages/staging/face/popup/index', { count: 4, without: '人2' })
  vi.mocked(modal).mockResolvedValueOnce({ confirmed: false }).mockResolvedValueOnce({ confirmed: true })
  await press('删除闸机人脸')
  expect(vi.mocked(modal).mock.lastCall?.[0]).toMatchObject({
    title: expect.stringContaining('人0等3人'),
    content: expect.stringContaining('2台闸机'),
  })
  expect(DeleGate).not.toHaveBeenCalled()
  await press('删除闸机人脸')
  expect(vi.mocked(DeleGate).mock.lastCall?.[0].personnels).toHaveLength(3)
})
