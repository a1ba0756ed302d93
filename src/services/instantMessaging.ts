/*
 * The instant-messaging service of the private chats, as the phone offers it. A browser has none; the private chat
 * brings a client of its own and registers it with `provideMessaging`.
 */

export interface MessagingSetup {
  platformID: 1 | 2
  apiAddr: string
  wsAddr: string
}

export interface MessagingClient {
  /** Answers whether the client is ready. */
  init(setup: MessagingSetup): Promise<boolean>
  /** Somebody is logged in from an earlier run. */
  isLoggedIn(): Promise<boolean>
  /** Rejects with a `MessagingFailure`. */
  login(userID: string, token: string): Promise<void>
  logout(): Promise<void>
  /** Loads people, conversations and groups of whoever is logged in. */
  loadStore(): void
}

export interface MessagingFailure {
  errCode?: number
  /** There was no connection; the token may well be good. */
  offline?: boolean
}

export type Launch = 'failed' | 'loaded' | 'loggedIn' | 'refused' | 'unreached' | 'noCredentials'

const alreadyLoggingIn = 10102

let client: MessagingClient | undefined

export const provideMessaging = (given: MessagingClient) => void (client = given)

export const messaging = () => client

/** Brings the client up with the credentials of the last login. Only a token that was refused is of no more use. */
export async function launchMessaging(
  started: MessagingClient,
  setup: MessagingSetup,
  credentials: { userID: string; token: string },
): Promise<Launch> {
  if (!(await started.init(setup))) return 'failed'
  if (await started.isLoggedIn()) {
    started.loadStore()
    return 'loaded'
  }
  if (!credentials.userID || !credentials.token) return 'noCredentials'
  try {
    await started.login(credentials.userID, credentials.token)
    return 'loggedIn'
  } catch (failure) {
    const { errCode, offline } = failure as MessagingFailure
    return offline || errCode === undefined || errCode === alreadyLoggingIn ? 'unreached' : 'refused'
  }
}
