import { vi } from 'vitest'
import { keepUser } from '@/session'
import { rememberLogin } from '@/session/person'
import { leavePerson } from './users/person'
import { state } from './state'
// What sends the calls would load with the first of them, which no stopped clock waits for.
import './calls/call'

type Data = Record<string, never>

/** A reply that is no success. */
export class Refused {
  constructor(
    readonly code: number,
    readonly msg = '',
    readonly data: unknown = {},
  ) {}
}

/**
 * Plays the plan server for a test in which Ann is signed in: each path answers with its data, or with a promise
 * of it. Gives the calls that it got, by the last part of their path. The phone's clock can be so many milliseconds
 * `fast`.
 */
export function planServer(answers: Record<string, (data: Data) => unknown> = {}, fast = 0) {
  const calls: [name: string, data: Data][] = []
  localStorage.clear()
  rememberLogin('ann')
  keepUser({ id: '7', userCode: 'ann', name: 'Ann', mobile: '', avater: '', realNameState: 'Y' })
  leavePerson()
  Object.assign(state, { userId: 7, userToken: 'ann', projectId: 'p1' })
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.stubGlobal('fetch', async (url: string, { body, signal }: RequestInit) => {
    const name = url.replace(/.*\/api\//, '')
    const data = (body ? JSON.parse(String(body)) : {}) as Data
    calls.push([name, data])
    const answer = await answers[name]?.(data)
    signal?.throwIfAborted()
    const reply = answer instanceof Refused ? answer : { code: 200, msg: '', data: answer ?? null }
    const headers = { Date: new Date(Date.now() - fast).toUTCString() }
    return new Response(JSON.stringify({ ...reply }), { headers })
  })
  return calls
}

/** An answer that waits until the test lets it go. */
export function held<T>(value: T) {
  let release = () => {}
  const answer = new Promise<T>((resolve) => (release = () => resolve(value)))
  return { answer, release }
}
