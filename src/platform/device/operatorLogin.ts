import { http } from '../network'
import { openOverlay } from '../overlay'
import OperatorScreen from './OperatorScreen.vue'

/** What the operator's own login screen shows around the phone number. */
export interface OperatorStyle {
  background: string
  icon: string
  loginText: string
  otherText: string
}

export interface AuthResult {
  access_token?: string
  openid?: string
}

/** Why the operator's screen gave no result; `errMsg` of a user who went back contains "cancel". */
export interface OperatorFailure {
  code: number | string
  errMsg: string
}

/** The phone's operator vouches for the number of its SIM card. */
export interface OperatorLogin {
  /** Rejects when the network can't tell the number. */
  preLogin(): Promise<void>
  /** Opens the operator's screen, which stays until `close`. Rejects with an `OperatorFailure`. */
  login(style: OperatorStyle): Promise<AuthResult>
  close(): void
}

const address = '/sample/operator'

async function call<T>(method: 'GET' | 'POST'): Promise<T> {
  const { status, body } = await http({ url: address, method, reads: true })
  const { code, data } = (body ?? {}) as { code?: number; data?: T }
  if (status !== 200 || code !== 200 || !data) throw new Error(`The operator answered with ${status}`)
  return data
}

/** A browser has no operator. The sample site plays one. */
function sampleOperator(): OperatorLogin {
  let number = ''
  let close = () => {}
  return {
    async preLogin() {
      number = (await call<{ number: string }>('GET')).number
    },
    login: (style) =>
      new Promise((resolve, reject) => {
        const cancelled: OperatorFailure = { code: '30003', errMsg: 'login cancelled' }
        const screen = openOverlay(OperatorScreen, {
          ...style,
          number,
          onLogin: () =>
            call<AuthResult>('POST').then(resolve, (failure: Error) =>
              reject({ code: '0', errMsg: failure.message }),
            ),
        })
        close = screen.close
        void screen.result.then(() => reject(cancelled))
      }),
    close: () => close(),
  }
}

/** The service, where this phone has one. */
// An app with servers of its own has no sample site to ask.
export const operatorLogin = import.meta.env.VITE_BASE_URL ? undefined : sampleOperator()
