import { isIos } from '@/platform/device'
import { topic } from '@/platform/events'
import { freeScreen } from '@/platform/overlay'
import { baseLogin, loginOpenIm, logout, userRecord } from './calls'
import {
  $checkLogin,
  forgetPerson,
  forThisLogin,
  keepUser,
  personal,
  rememberLogin,
  thisLogin,
  token,
  userinfo,
} from './person'
import { forgetUnsent } from './unsent'

/** Somebody signed in, or the login is about to end: the subsystems take their turn. */
export const loginTurn = topic<'login' | 'loginEnd'>('loginTurn')

/** A server no longer accepts the login, and says why. Nobody asked for that end, so the account tells the person. */
export const loginRefused = topic<string>('loginRefused')

/** 1 on an iPhone or iPad, 2 on everything else. */
export const platformID = isIos ? 1 : 2

const missed = (what: string) => (failure: unknown) => console.warn(`No ${what} after the login:`, failure)

let erpLogin: { of: string; token: Promise<string> } | undefined

/** The token for the ERP server. Whoever needs it first waits until it is fetched; empty when there is none. */
export async function erpToken(): Promise<string> {
  const kept = personal.text('baseUserToken')
  const login = token()
  if (kept || !login) return kept
  if (erpLogin?.of !== login) erpLogin = { of: login, token: fetchErpToken() }
  return erpLogin.token
}

async function fetchErpToken(): Promise<string> {
  const same = thisLogin()
  try {
    const { baseToken } = await baseLogin()
    if (same()) personal.set('baseUserToken', baseToken)
    return baseToken
  } catch (failure) {
    missed('ERP token')(failure)
    return ''
  } finally {
    if (same()) erpLogin = undefined
  }
}

/** Fetches the person's record anew. */
export async function refreshUser(): Promise<void> {
  keepUser(await forThisLogin(userRecord()))
}

/** The instant-messaging service has given a token. */
export const messagingToken = topic('messagingToken')

async function fetchMessagingToken(userCode: string) {
  const same = thisLogin()
  const { openIMToken } = await loginOpenIm(userCode, platformID)
  if (!same()) return
  personal.set('IMTocken', openIMToken)
  messagingToken.emit()
  await refreshUser()
}

/** Fetches what a login should have and a lost reply kept back. */
export async function completeLogin(): Promise<void> {
  if (!$checkLogin()) return
  if (!userinfo.value) await refreshUser().catch(missed('user record'))
  const userCode = userinfo.value?.userCode
  if (userCode && !personal.text('IMTocken')) {
    await fetchMessagingToken(userCode).catch(missed('messaging token'))
  }
}

/** A server accepted a login. Whoever opens the next page need not wait: the token is stored at once. */
export async function startLogin(given: string): Promise<void> {
  if ($checkLogin()) {
    forgetUnsent()
    leave()
  }
  // Nothing of an earlier person survives, whatever way their login went.
  forgetPerson()
  rememberLogin(given)
  const same = thisLogin()
  void erpToken()
  await refreshUser().catch(missed('user record'))
  if (!same()) return
  loginTurn.emit('login')
  await completeLogin()
}

function leave() {
  loginTurn.emit('loginEnd')
  forgetPerson()
  // What they waited for never comes.
  freeScreen()
}

/** Ends a login that a server no longer accepts. What was being typed waits for the same person. */
export function loseLogin(): void {
  if (!$checkLogin()) return
  logout().catch((failure) => console.warn('The server was not told of the logout:', failure))
  leave()
}

/** Ends the login, and what was typed with it. The page that follows is the caller's business. */
export function endLogin(): void {
  forgetUnsent()
  loseLogin()
}

/** `loseLogin`, where nobody has told the person yet. */
export function refuseLogin(): void {
  loginRefused.emit('登录已过期，请重新登录')
  loseLogin()
}
