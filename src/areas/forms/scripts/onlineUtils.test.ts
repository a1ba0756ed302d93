import { beforeEach, expect, test, vi } from 'vitest'
import { personal } from '@/session'
import { rememberLogin } from '@/session/person'
import { request } from '@/utils/request'
import { onlineUtils } from './onlineUtils'

vi.mock('@/utils/request')

const call = (name: string, ...args: unknown[]) => onlineUtils[`onlineUtils.${name}`]!(...(args as never[]))

beforeEach(() => {
  vi.resetAllMocks()
  rememberLogin('secret')
  personal.set('userInfo', { id: 7, name: '林晓', token: 'secret' })
  personal.set('defaultProject', { projectId: 'p', projectName: '梧桐里', projectUserId: 'u', key: 'secret' })
})

test('scripts learn who the person is, but nothing that signs them in', () => {
  const person = call('getUserInfo')
  expect(person).toEqual({ id: 7, name: '林晓', projectId: 'p', projectName: '梧桐里', projectUserId: 'u' })
})

test.each(['https://elsewhere.example/x', '//elsewhere.example/x', '\\\\elsewhere.example', ' javascript:x'])(
  'scripts reach our servers only: %s',
  async (url) => {
    await expect(call('request', url)).rejects.toBe('只能请求本系统的接口')
    expect(request).not.toHaveBeenCalled()
  },
)

test('a script asks like the app does', async () => {
  await call('request', '/app-api/list', 'POST', { a: 1 })
  expect(request).toHaveBeenCalledWith(
    expect.objectContaining({ url: '/app-api/list', method: 'POST', data: { a: 1 } }),
  )
})
