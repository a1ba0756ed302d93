/*
 * Checks how whenVerified weighs the stored record against the server's reply. `openNotice` is
 * mocked, so a case ends in one of two counts: the action ran once, or the notice was asked for
 * once.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { endLogin, keepUser, type UserInfo } from '@/session'
import { realNameState } from '@/utils/api/account'
import { openNotice } from './open'
import { whenVerified } from './verified'

vi.mock('./open')

const person = (state: string) => ({ id: '1', userCode: 'KS1', realNameState: state }) as UserInfo
const reply = (code: number) => async () => new Response(JSON.stringify({ code, msg: '', data: null }))

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  endLogin()
  storage.set('tocken', 'ann')
  vi.mocked(openNotice).mockReset()
})

test.each([
  ['the stored record until the server answers', 'Y', () => new Promise<never>(() => {}), true],
  ['the stored record when there is no answer', 'Y', () => Promise.reject(new Error('no network')), true],
  ['the server, who says no', 'Y', reply(999), false],
  ['the server, who says yes', 'N', reply(200), true],
  ['the server, while the record is on its way', undefined, reply(200), true],
])('who has proved who they are is decided by %s', async (_by, state, answer, expected) => {
  vi.stubGlobal('fetch', answer)
  if (state) keepUser(person(state))
  // As a page does when it shows.
  realNameState().catch(() => undefined)
  // The reply has to settle before whenVerified is asked. With a stored 'Y' it doesn't wait for
  // the server itself, so the 999 case can only end in the notice through what the earlier
  // realNameState call left behind.
  await flushPromises()
  const act = vi.fn()
  await whenVerified(act)
  expect([act.mock.calls.length, vi.mocked(openNotice).mock.calls.length]).toEqual(expected ? [1, 0] : [0, 1])
})
