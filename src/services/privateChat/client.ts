/*
 * The instant-messaging service of the private chats. It carries messages; the phone keeps them. A phone's own client
 * is registered with `provideMessaging`; without one, the client over a websocket does the same.
 */
import { topic } from '@/platform/events'

export interface MessagingSetup {
  platformID: 1 | 2
  apiAddr: string
  wsAddr: string
}

/** What kind a message is: 101 a text, 102 a picture, 110 an invitation, 1201 the news of a friend. */
export type ContentType = 101 | 102 | 110 | 1201 | number

export interface ServiceMessage {
  serverMsgID: string
  sendID: string
  recvID: string
  contentType: ContentType
  /** The text, the picture's address, or the invitation as JSON. */
  content: string
  senderNickname?: string
  senderFaceUrl?: string
  /** Milliseconds since 1970. */
  sendTime: number
}

export interface OutgoingMessage {
  /** The same when it is sent again, so that it arrives once. */
  clientMsgID: string
  recvID: string
  contentType: 101 | 102 | 110
  content: string
  /** What the friend's phone shows while the app is closed. */
  offlinePushInfo: { title: string; desc: string; iOSPushSound: '+1'; iOSBadgeCount: true }
}

/** Messages came. Whoever has stored them says so, or they come again. */
export const newMessages = topic<{ messages: readonly ServiceMessage[]; stored: (ids: string[]) => void }>(
  'newMessages',
)

/** The service has taken the token before, and no longer does. */
export const tokenRefused = topic('tokenRefused')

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
  /** Whether somebody is a friend. */
  checkFriend(userID: string): Promise<boolean>
  /** Answers with the message as the service has it. Rejects with a `MessagingFailure`. */
  send(message: OutgoingMessage): Promise<ServiceMessage>
  /** Asks for one of the service's lists. */
  ask<T>(call: string, data?: unknown): Promise<T>
}

export interface MessagingFailure {
  errCode?: number
  /** There was no connection; the token may well be good. */
  offline?: boolean
}

export type Launch = 'failed' | 'loaded' | 'loggedIn' | 'refused' | 'unreached' | 'noCredentials'

const alreadyLoggingIn = 10102

let client: MessagingClient | undefined

let announce = (_client: MessagingClient) => {}
/** The client starts after the first page; who is faster waits for it. */
export const messagingStarted = new Promise<MessagingClient>((resolve) => (announce = resolve))

export function provideMessaging(given: MessagingClient) {
  client = given
  announce(given)
}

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
