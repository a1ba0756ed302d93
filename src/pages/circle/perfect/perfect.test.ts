import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import PlacementForm from '@/areas/onboarding/PlacementForm.vue'
import { inPage } from '@/platform/pages/testPage'
import { reqAdminUpdateInfo, reqInfoList, reqInfoState, reqUpdateUserInfo } from '@/utils/api/memberInfo'
import form from './form.vue'
import managementForm from './managementForm.vue'

vi.mock('@/utils/api/memberInfo')
const reply = <T>(data: T) => ({ code: 200, msg: '', data }) as never
beforeEach(() => {
  vi.resetAllMocks()
})

/** Opens a form, and gives what fills in some of it and sends it. */
function open(component: Component, query: object) {
  const { global } = inPage({ projectId: '2001', ...query })
  const stubs = { InProject: { template: '<div><slot /></div>' }, PlacementForm: true }
  const fields = mount(component, { global: { ...global, stubs } }).getComponent(PlacementForm)
  return async (typed: object) => {
    Object.assign(fields.props('modelValue'), typed)
    const role = { projectCompanyType: '', roleId: '', workTypeId: '61' }
    const done = Promise.resolve(fields.props('save')(role)).catch((reason: unknown) => reason)
    await flushPromises()
    return done
  }
}

test('what an administrator has told about a worker stays when they send their own form', async () => {
  const info = { projectCompanyId: '1', deptId: '11', postName: '木工', workerProtocolUrl: 'a.png' }
  const send = open(form, { type: 'worker', info })
  vi.mocked(reqUpdateUserInfo).mockResolvedValue(reply(null))
  const told = { ...info, workerProtocolUrl: 'a.png,b.png', maritalStatus: '已婚' }
  vi.mocked(reqInfoState).mockResolvedValue(reply({ ...told, deptId: '12' }))

  // They are in another team by now, and see that before it is sent.
  expect(await send({ eduLevel: '高中', photos: ['a.png', 'c.png'] })).toContain('请核对')
  expect(reqUpdateUserInfo).not.toHaveBeenCalled()
  await send({})
  expect(reqUpdateUserInfo).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({
      ...{ deptId: '12', maritalStatus: '已婚', eduLevel: '高中' },
      workerProtocolUrl: 'a.png,b.png,c.png',
    }),
  )
})

test.each([
  ['stay without new ones', [], undefined],
  ['give way to new ones', ['b.png', 'c.png'], 'b.png,c.png'],
])('the photos of an agreement, which an administrator does not see, %s', async (_what, photos, sent) => {
  const send = open(managementForm, { info: { id: 1, personnelName: '彭秀英' } })
  vi.mocked(reqInfoList).mockResolvedValue(reply({ informationVo: [{ id: 1 }], total: 1 }))
  vi.mocked(reqAdminUpdateInfo).mockResolvedValue(reply(null))
  await send({ eduLevel: '高中', photos })
  expect(vi.mocked(reqAdminUpdateInfo).mock.lastCall?.[0].workerProtocolUrl).toBe(sent)
})

test.each([
  ['is saved while they are in the list, on whatever page', 2, 1],
  ['is not saved over what they have told themselves', 3, 0],
])('what an administrator tells about a member %s', async (_what, id, times) => {
  const send = open(managementForm, { info: { id, personnelName: '彭秀英' } })
  vi.mocked(reqInfoList).mockImplementation(({ current }) =>
    Promise.resolve(reply({ informationVo: [{ id: current }], total: 2 })),
  )
  vi.mocked(reqAdminUpdateInfo).mockResolvedValue(reply(null))
  await send({ maritalStatus: '已婚' })
  expect(reqAdminUpdateInfo).toHaveBeenCalledTimes(times)
})
