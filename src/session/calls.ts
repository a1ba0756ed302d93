import { http, type HttpRequest } from '@/platform/network'
import { baseURL } from '@/settings'
import { token, type UserInfo } from './person'

/** The session's own calls. They can't go through `request`, which asks the session for its tokens. */
async function call<T>(
  name: string,
  { data, reads = true }: Pick<HttpRequest, 'data' | 'reads'> = {},
): Promise<T> {
  const login = token()
  const { body } = await http({
    url: `${baseURL}/app-api/${name}`,
    method: 'POST',
    headers: { 'Client-Type': 'app', 'app-token': login, token: login },
    data,
    reads,
  })
  const { code, msg, data: answer } = body as { code: number; msg: string; data: T }
  if (code === 200 || code === 0) return answer
  throw new Error(msg)
}

export const logout = () => call('auth/logout', { reads: false })
export const baseLogin = () => call<{ baseToken: string }>('auth/baseLogin')
export const userRecord = () => call<UserInfo>('user/userinfo')
export const loginOpenIm = (userCode: string, platformID: number) =>
  call<{ openIMToken: string }>('auth/login_open_im', { data: { userCode, platformID } })
