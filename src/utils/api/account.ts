import { post, request } from '../request'

/** The reply's `code` tells: 200 when the user has proved who they are. It resolves with any other too. */
export const realNameState = () => post('/app-api/user/realNameState')

/** Deletes the user's account. */
export const appUserHistory = (ask: { id: string; deleteReason: string }) =>
  request({ url: '/app-api/appUserHistory', method: 'DELETE', data: ask })
