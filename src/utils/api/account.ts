import { keepVerified, type UserInfo } from '@/session'
import { path, read, request } from '../request'

/** The reply's `code` tells: 200 when the user has proved who they are. It resolves with any other too. */
export async function realNameState() {
  const reply = await read.post('/app-api/user/realNameState')
  if (reply.code === 200 || reply.code === 999) keepVerified(reply.code === 200)
  return reply
}

/** Whoever is signed in. */
export const userRecord = () => read.post<UserInfo>('/app-api/user/userinfo')

/** The user as their ID card tells them. */
export interface Identity {
  name: string
  /** "1" a man, "2" a woman. */
  gender: string
  nation: string
  nativePlace: string
  idCardNo: string
}

export const realNameInfo = () => read.post<Identity>('/app-api/user-real-name-auth/userinfo')

/** Resolves when nobody else has proved who they are with this ID number. */
export const realNameIdCard = (idCard: string) =>
  read.post(path`/app-api/user/realNameIdCard?idCard=${idCard}`)

/** Deletes the user's account. */
export const appUserHistory = (ask: { id: string; deleteReason: string }) =>
  request({ url: '/app-api/appUserHistory', method: 'DELETE', data: ask })
