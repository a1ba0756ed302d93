import { storage } from '@/platform/storage'

/** The token of the login, or the empty text. */
export const token = () => storage.text('tocken')

/** The token for the ERP server, or the empty text. */
export const erpToken = async () => storage.text('baseUserToken')

/** Somebody is signed in. */
export const $checkLogin = () => token() !== ''

/** A server no longer accepts the login. */
export function loginRejected() {
  storage.remove('tocken', 'baseUserToken', 'userinfo')
}
