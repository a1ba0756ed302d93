import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { testSockets, type TestSocket } from '@/platform/network/testSockets'
import { storage } from '@/platform/storage'
import { getDialogAuto } from '../dialogs/sync'
import { dialogs, state } from '../state'
import { held, planServer, Refused } from '../testServer'
import { dialogMsgChange, userActive } from '../topics'
import { getBasicData } from '../users/basicData'
import { handleClearCache, leavePerson } from '../users/person'
import { websocketConnection } from './connection'
import { streamDialogMsg } from './streams'

let sockets: TestSocket[]

const user = { id: 7, name: 'Ann', token: 'plan token' }
const open = () => sockets.filter(({ closed }) => !closed)

beforeEach(() => {
  vi.useFakeTimers()
  sockets = testSockets()
})
afterEach(() => {
  storage.remove('tocken')
  leavePerson()
  vi.useRealTimers()
})

describe('the socket', () => {
  test('there is one, it comes back by itself, and then brings what was missed', async () => {
    const calls = planServer()
    await Promise.all([websocketConnection(), websocketConnection()])
    expect(open()).toHaveLength(1)
    expect(open()[0]?.url).toMatch(/\/ws\?action=web&token=ann&language=zh$/)
    open()[0]?.open()
    await vi.advanceTimersByTimeAsync(0)
    calls.length = 0

    open()[0]?.close(1006, 'lost')
    await vi.advanceTimersByTimeAsync(2900)
    expect(open()).toHaveLength(0)
    await vi.advanceTimersByTimeAsync(200)
    open()[0]?.open()
    await vi.advanceTimersByTimeAsync(0)
    expect(calls.map(([name]) => name)).toContain('dialog/list')
    expect(state.wsOpenNum).toBe(2)
  })

  test('what is written while it opens comes as well', async () => {
    const early = held({ records: [] })
    const answers = [early.answer, { records: [{ id: 5, name: 'Bob', unread: 1 }] }]
    planServer({ 'dialog/list': () => answers.shift() })
    getBasicData()
    await websocketConnection()
    open()[0]?.open()
    early.release()
    await vi.advanceTimersByTimeAsync(0)
    expect(dialogs.get(5)?.unread).toBe(1)
  })

  test('what was missed is asked for until it comes', async () => {
    const answers = [new Refused(500), new Refused(500), { records: [{ id: 5, name: 'Bob', unread: 1 }] }]
    const calls = planServer({ 'dialog/list': () => answers.shift() ?? { records: [] } })
    await websocketConnection()
    open()[0]?.open()
    await vi.advanceTimersByTimeAsync(30_000)
    expect(dialogs.get(5)?.unread).toBe(1)
    expect(calls.filter(([name]) => name === 'dialog/list')).toHaveLength(3)
  })

  test('waits for the person, however many ask for it, and tries again when the server fails', async () => {
    const answers = [new Refused(500), user]
    const calls = planServer({ 'users/info': () => answers.shift() })
    state.userId = 0
    await Promise.all([websocketConnection(), websocketConnection()])
    expect([calls.length, open().length]).toEqual([1, 0])
    await vi.advanceTimersByTimeAsync(3100)
    expect(open().map(({ url }) => url)).toEqual([expect.stringContaining('token=plan+token')])
  })

  test('after a change of the project nothing loads before the person is known there', async () => {
    const answers = [new Refused(500), { ...user, projectId: 'p2' }]
    const groups = ['p1', 'p2'].map((projectId, at) => ({
      id: at + 1,
      groupType: 'plan',
      projectId,
      name: 'a',
    }))
    planServer({ 'users/info': () => answers.shift(), 'dialog/list': () => ({ records: groups }) })
    handleClearCache()
    await websocketConnection()
    await expect(getDialogAuto()).rejects.toMatchObject({ msg: 'Parameter error' })
    expect(state.dialogsFailure).toMatchObject({ code: 500 })
    await vi.advanceTimersByTimeAsync(3100)
    expect(dialogs.list.value.map(({ projectId }) => projectId)).toEqual(['p2'])
  })

  test('ends with the login and stays away', async () => {
    planServer()
    await websocketConnection()
    storage.remove('tocken')
    leavePerson()
    await vi.advanceTimersByTimeAsync(10_000)
    await websocketConnection()
    expect(sockets.map(({ closed }) => closed)).toEqual(['Logout'])
  })

  test('a frame that wants a receipt gets it, signals of the moment get none', async () => {
    planServer()
    await websocketConnection()
    const [socket] = sockets
    socket?.open()
    const heard: unknown[] = []
    const stop = userActive.on((news) => heard.push(news))
    const line = { userId: 8, online: true }
    socket?.say({ type: 'line', msgId: 'a', data: line })
    socket?.say({ type: 'open', msgId: 'b', data: { fd: 42 } })
    socket?.say({ type: 'encrypt', msgId: 'c', encrypted: 'x' })
    socket?.say({ type: 'new in a later version', msgId: 'd' })
    socket?.onmessage({ data: 'no JSON' })
    stop()
    expect(socket?.sent).toEqual([{ type: 'receipt', msgId: 'd' }])
    expect(heard).toEqual([{ type: 'line', data: line }])
    expect(sessionStorage.getItem('userWsFd')).toBe('"42"')
  })
})

describe('a streamed message', () => {
  const events = (...all: [event: string, data: string][]) =>
    new Response(all.map(([event, data]) => `id: 5\nevent: ${event}\ndata: ${data}\n\n`).join(''))

  test('is heard piece by piece until it is done, over lost connections', async () => {
    planServer()
    const replies = [
      events(['append', '塔'], ['append', '吊']),
      undefined,
      events(['replace', '塔吊正常'], ['done', '']),
    ]
    const asked: string[] = []
    vi.stubGlobal('fetch', async (url: string) => {
      asked.push(url)
      return replies.shift() ?? Promise.reject(new TypeError('lost'))
    })
    const heard: unknown[] = []
    const stop = dialogMsgChange.on(({ id, type, text }) => heard.push([id, type, text]))
    streamDialogMsg('/stream/5')
    streamDialogMsg('/stream/5')
    await vi.dynamicImportSettled()
    await vi.advanceTimersByTimeAsync(30_000)
    stop()
    expect(heard).toEqual([
      ['5', 'append', '塔'],
      ['5', 'append', '吊'],
      ['5', 'replace', '塔吊正常'],
    ])
    expect(asked).toHaveLength(3)
  })

  test('that never comes is given up, and an eleventh ends the oldest', async () => {
    planServer()
    const signals: AbortSignal[] = []
    vi.stubGlobal('fetch', async (_: string, { signal }: RequestInit) => {
      if (signal) signals.push(signal)
      throw new TypeError('lost')
    })
    streamDialogMsg('/stream/1')
    await vi.dynamicImportSettled()
    await vi.advanceTimersByTimeAsync(60_000)
    expect(signals).toHaveLength(6)

    signals.length = 0
    vi.stubGlobal('fetch', (_: string, { signal }: RequestInit) => {
      if (signal) signals.push(signal)
      return new Promise(() => {})
    })
    for (let number = 2; number <= 12; number++) streamDialogMsg(`/stream/${number}`)
    await vi.advanceTimersByTimeAsync(0)
    expect(signals.map(({ aborted }) => aborted)).toEqual([true, ...Array(10).fill(false)])
  })
})
