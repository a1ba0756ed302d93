import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import { inPage } from '@/platform/pages/testPage'
import { realNameState } from '@/utils/api/account'
import { useRealName } from './realName'

const stored = vi.hoisted(() => ({ realNameState: '' }))
vi.mock('@/session', () => ({
  $checkLogin: () => true,
  completeLogin: () => {},
  token: () => 'ann',
  userinfo: { value: stored },
}))
vi.mock('@/utils/api/account')

const reply = (code: number) => Promise.resolve({ code, msg: '', data: null })

test.each([
  ['the stored record until the server answers', 'Y', () => new Promise<never>(() => {}), true],
  [
    'the stored record when the server does not answer',
    'Y',
    () => Promise.reject(new Error('no network')),
    true,
  ],
  ['the server, who says no', 'Y', () => reply(999), false],
  ['the server, who says yes', 'N', () => reply(200), true],
])('who has proved who they are is decided by %s', async (_by, state, answer, expected) => {
  stored.realNameState = state
  vi.mocked(realNameState).mockImplementation(answer)
  const { page, global } = inPage()
  page.visible = true
  const tab = defineComponent({ setup: useRealName, template: '<i />' })
  const { vm } = mount(tab, { global })
  await flushPromises()
  expect(vm.verified).toBe(expected)
})
