/*
 * Takes one failed state through two reasons: signInFirst offers the way to the login, any other
 * failure a button to load again.
 */
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { startLogin } from '@/session'
import { signInFirst } from '@/utils/request'
import PageState from './index.vue'

test('whoever has to sign in is led there, and what failed is tried again once they have', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ code: 200, data: { id: '1' } }))
  const state = mount(PageState, { props: { failed: true, reason: signInFirst } })
  expect(state.text()).toBe('登录后即可查看前往登录')
  await startLogin('token')
  // The retry follows the login without a tap, and may come after startLogin has resolved.
  await expect.poll(() => state.emitted('retry')).toHaveLength(1)

  await state.setProps({ reason: '网络连接失败' })
  expect(state.text()).toContain('重新加载')
})
