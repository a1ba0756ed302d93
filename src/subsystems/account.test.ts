import { beforeEach, expect, test, vi } from 'vitest'
import { modalError } from '@/functions/modals'
import { relaunch } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { loginRefused, refuseLogin, token } from '@/session'
import { rememberLogin } from '@/session/person'
import account from './account'

vi.mock('@/functions/modals')
vi.mock('@/platform/pages', async (original) => ({ ...(await original<object>()), relaunch: vi.fn() }))
vi.stubGlobal('fetch', async () => new Response('{"code":200}'))

let read = () => {}
beforeEach(() => {
  vi.mocked(modalError).mockImplementation(() => new Promise((resolve) => (read = resolve)))
})
account.start()

test.each([
  ['the main server', refuseLogin],
  ['the plan server', () => loginRefused.emit('身份已失效')],
])('a login that %s refuses ends, and none that follows it', async (_server, refuse) => {
  const told = async () => {
    await vi.waitFor(() => expect(modalError).toHaveBeenCalled())
    vi.mocked(modalError).mockClear()
  }
  const settled = () => vi.waitFor(() => expect(storage.get('loginEnd')).toBeUndefined())
  rememberLogin('first login')
  refuse()
  await told()
  read()
  await settled()
  expect([token(), vi.mocked(relaunch).mock.calls]).toEqual(['', [['/pages/logon/index']]])

  rememberLogin('second login')
  refuse()
  await told()
  rememberLogin('third login')
  read()
  await settled()
  expect([token(), vi.mocked(relaunch).mock.calls]).toEqual(['third login', [['/pages/logon/index']]])
})
