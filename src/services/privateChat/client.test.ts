/*
 * Checks which outcome `launchMessaging` reports for each way a start can go, with a fake client
 * whose methods succeed unless a case replaces them.
 */
import { expect, test, vi } from 'vitest'
import { launchMessaging, type MessagingClient } from './client'

const setup = { platformID: 2, apiAddr: 'https://im.example', wsAddr: 'wss://im.example' } as const
const stored = { userID: 'u1', token: 'kept' }

/**
 * Spread last, `own` wins over the defaults. The mocks are made anew for each client, so no call
 * is counted in another case.
 */
const client = (own: Partial<MessagingClient>): MessagingClient => ({
  init: async () => true,
  isLoggedIn: async () => false,
  login: vi.fn(async () => {}),
  logout: async () => {},
  loadStore: vi.fn(),
  checkFriend: async () => true,
  send: vi.fn(),
  ask: vi.fn(),
  ...own,
})

/**
 * The rejection is created only when `login` is called, so none lies unhandled while the table is
 * built.
 */
const refusing = (failure: object) => client({ login: () => Promise.reject(failure) })

// An `Error` has no `errCode` and therefore counts as `unreached`; 1501, with a code and no
// `offline`, is `refused`.
test.each([
  ['logs in with what the last login left', client({}), stored, 'loggedIn'],
  ['asks nobody without a user id', client({}), { userID: '', token: 'kept' }, 'noCredentials'],
  ['gives up a token that was refused', refusing({ errCode: 1501 }), stored, 'refused'],
  ['keeps the token while a login is under way', refusing({ errCode: 10102 }), stored, 'unreached'],
  ['keeps the token without a connection', refusing({ errCode: 10000, offline: true }), stored, 'unreached'],
  ['keeps the token after a failure of the client itself', refusing(new Error('gone')), stored, 'unreached'],
  ['says when the client does not start', client({ init: async () => false }), stored, 'failed'],
])('private chat %s', async (_what, given, credentials, outcome) => {
  expect(await launchMessaging(given, setup, credentials)).toBe(outcome)
})

test('whoever is still logged in gets the store at once', async () => {
  const given = client({ isLoggedIn: async () => true })
  expect(await launchMessaging(given, setup, stored)).toBe('loaded')
  expect(given.loadStore).toHaveBeenCalled()
  expect(given.login).not.toHaveBeenCalled()
})
