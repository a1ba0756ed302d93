/*
 * Drives one client through refused, silent and renewed connections, with test sockets for the
 * network and fake timers for the waiting. The tests share that client, and the subsystem gets the
 * same one through the mocked `./start`, so each test has to end with a logout.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { testSockets, type TestSocket } from '@/platform/network/testSockets'
import { foreground } from '@/platform/pages'
import { completeLogin, endLogin, startLogin } from '@/session'
import chats from '@/subsystems/privateChat'
import { socketClient } from './socketClient'

const client = socketClient()
vi.mock('./start', () => ({ startClient: () => client }))

let sockets: TestSocket[]
let tokens = 0
beforeEach(() => {
  vi.useFakeTimers()
  sockets = testSockets()
  tokens = 0
  const answers: Record<string, () => unknown> = {
    userinfo: () => ({ id: '7', userCode: 'ann' }),
    // Each request gets a new number, so the addresses of the sockets show which tokens were
    // fetched and used.
    login_open_im: () => ({ openIMToken: `token ${++tokens}` }),
  }
  vi.stubGlobal('fetch', async (url: string) => {
    const data = answers[url.replace(/.*\//, '')]?.() ?? {}
    return new Response(JSON.stringify({ code: 200, msg: '', data }))
  })
})
afterEach(async () => {
  await client.logout()
  endLogin()
  vi.useRealTimers()
})

const used = () => sockets.map(({ url }) => new URL(url).searchParams.get('token'))
const refuse = async () => {
  await vi.dynamicImportSettled()
  sockets.at(-1)?.onclose({ code: 4001 })
  await vi.advanceTimersByTimeAsync(10_000)
}

test('a refused token is replaced at once, the next one when the app comes to the front', async () => {
  chats.start?.()
  await vi.advanceTimersByTimeAsync(2000)
  await startLogin('ann')
  await vi.dynamicImportSettled()
  sockets[0]?.open()
  sockets[0]?.say({ ready: true })
  await refuse()
  expect(used()).toEqual(['token 1', 'token 2'])
  // This connection never became ready, so the refusal rejects the pending login instead of
  // emitting `tokenRefused`, and no third socket follows.
  await refuse()
  expect(used()).toEqual(['token 1', 'token 2'])

  chats.front?.()
  await completeLogin()
  await refuse()
  expect(used()).toEqual(['token 1', 'token 2', 'token 3', 'token 4'])
})

test('a connection that answers nothing is given up, and what was not sent yet goes over the next', async () => {
  await client.init({ platformID: 2, apiAddr: 'http://im', wsAddr: 'ws://im' })
  void client.login('ann', 'token')
  sockets[0]?.open()
  sockets[0]?.say({ ready: true })
  // The failure is caught at once because it comes while the timers advance, before anything
  // awaits it.
  const lost = client.checkFriend('bob').catch((failure: unknown) => failure)
  await vi.advanceTimersByTimeAsync(15_000)
  expect(await lost).toEqual({ offline: true })
  // Asked without a connection, this keeps its frame until the next socket says it is ready. The 3
  // seconds that follow are well within its own 15.
  const asked = client.checkFriend('bob')
  await vi.advanceTimersByTimeAsync(3000)
  sockets[1]?.open()
  sockets[1]?.say({ ready: true })
  // The count runs on from test to test in the shared client, so the number is read from the
  // frame.
  const [{ id }] = sockets[1]?.sent as [{ id: number }]
  sockets[1]?.say({ id, data: true })
  expect(await asked).toBe(true)
})

test('a line that died in the pocket is found out by whoever comes back', async () => {
  await client.init({ platformID: 2, apiAddr: 'http://im', wsAddr: 'ws://im' })
  void client.login('ann', 'token')
  sockets[0]?.open()
  sockets[0]?.say({ ready: true })
  // Coming back sends a question over the old line. Only when it has had no answer for 15 seconds
  // is the socket closed and another opened.
  foreground.emit(true)
  expect(sockets).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(15_000 + 3000)
  expect(sockets).toHaveLength(2)
})
