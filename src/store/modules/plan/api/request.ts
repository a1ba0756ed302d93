import type { call, CallRequest } from '../calls/call'
import { later } from '../later'

/** What sends the calls. It loads with the first of them, and then takes its own place here. */
export const server: { call: typeof call } = later(() => import('../actions'), ['call'])

/** How a call is made where that isn't the same everywhere. */
export type How = Omit<CallRequest, 'url' | 'data' | 'reads'>

const by =
  (reads: boolean) =>
  <T = unknown>(url: string, data?: unknown, how?: How) =>
    server.call<T>({ ...how, url, data, reads })

/** It writes: the server changes something, and a lost one may have done it all the same. */
export const post = by(false)

/** It changes nothing, or nothing more when it is done twice. */
export const read = { post: by(true) }
