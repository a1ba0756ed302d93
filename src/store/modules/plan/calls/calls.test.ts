import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import * as feedback from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { refuseLogin } from '@/session'
import { rememberLogin } from '@/session/person'
import account from '@/subsystems/account'
import { getDialogAuto } from '../dialogs/sync'
import { getDialogTodo } from '../dialogs/todos'
import { forgetPlan } from '../plans/cache'
import { dialogs, plans, state, tasks } from '../state'
import { getTaskForParent, getTaskForPlan } from '../tasks/load'
import { held, planServer, Refused } from '../testServer'
import { getUserInfo, handleClearCache } from '../users/person'
import { downUrl } from './access'
import { call, callCancel } from './call'
import './remedies'

const modal = vi.spyOn(feedback, 'modal')
const asked = () => modal.mock.calls.map(([{ title, content }]) => content ?? title)

void account.start?.()

beforeEach(() => void modal.mockReset().mockResolvedValue({ confirmed: false }))
afterEach(() => void vi.useRealTimers())

describe('a call', () => {
  test('sends dates as texts, and the login', async () => {
    const calls = planServer()
    await call({ url: '/api/a', data: { times: [new Date(2026, 0, 2, 3, 4, 5)] } })
    expect(calls).toEqual([['a', { times: ['2026-01-02 03:04:05'] }]])
  })

  test.each([
    ['one that reads is repeated', { reads: true }, false, 2, false],
    ['one that writes is not', {}, false, 1, true],
    ['one that writes is, if the phone was offline when it began', {}, true, 2, false],
    ['one that reads is also while the phone is online', { reads: true }, undefined, 2, false],
  ])('after a lost connection %s', async (_what, options, offlineBefore, times, mayBeDone) => {
    vi.useFakeTimers()
    const onLine = vi.spyOn(navigator, 'onLine', 'get')
    const go = (is: boolean) => {
      onLine.mockReturnValue(is)
      window.dispatchEvent(new Event(is ? 'online' : 'offline'))
    }
    const calls = planServer({
      a() {
        if (offlineBefore !== undefined) go(false)
        throw new TypeError('lost')
      },
    })
    if (offlineBefore) go(false)
    const outcome = expect(call({ url: '/api/a', ...options })).rejects.toMatchObject({
      reason: 'unreachable',
      mayBeDone,
    })
    await vi.advanceTimersByTimeAsync(1500)
    await outcome
    expect(calls).toHaveLength(times)
    go(true)
    onLine.mockRestore()
  })

  test('that was called off is not repeated and tells nobody', async () => {
    const { answer } = held(null)
    const calls = planServer({ a: () => answer })
    vi.stubGlobal('fetch', (_: string, { signal }: RequestInit) => {
      calls.push(['a', {}])
      return new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason)))
    })
    const sending = call({ url: '/api/a', requestId: 'send', reads: true })
    await expect(callCancel('other')).rejects.toThrow()
    await callCancel('send')
    await expect(sending).rejects.toMatchObject({ reason: 'aborted' })
    expect(calls).toHaveLength(1)
  })

  test('that was called off before its repeat is not sent again', async () => {
    vi.useFakeTimers()
    const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
    window.dispatchEvent(new Event('offline'))
    const calls = planServer({ a: () => Promise.reject(new TypeError('lost')) })
    const outcome = expect(call({ url: '/api/a', requestId: 'send' })).rejects.toThrow()
    await vi.advanceTimersByTimeAsync(500)
    await callCancel('send')
    await vi.advanceTimersByTimeAsync(1000)
    await outcome
    expect(calls).toHaveLength(1)
    onLine.mockRestore()
    window.dispatchEvent(new Event('online'))
  })

  test('however many lose the login, one question comes; a late answer to an earlier login asks none', async () => {
    const { answer, release } = held(new Refused(401, '登录已过期'))
    planServer({ a: () => new Refused(401, '登录已过期'), old: () => answer })
    const late = call({ url: '/api/old' })
    const question = held({ confirmed: true })
    modal.mockReturnValue(question.answer)
    const lost = await Promise.allSettled(['/api/a', '/api/a'].map((url) => call({ url })))
    expect(lost.map((each) => each.status === 'rejected' && each.reason.code)).toEqual([401, 401])
    await vi.waitFor(() => expect([asked(), state.userId]).toEqual([['登录已过期'], 0]))

    state.userId = 9
    rememberLogin('bob')
    release()
    await expect(late).rejects.toMatchObject({ reason: 'aborted' })
    expect([asked().length, state.userId]).toEqual([1, 9])
    question.release()
  })

  test('finds the person told already when another server has refused the login', async () => {
    planServer({ a: () => new Refused(401, '登录已过期') })
    const question = held({ confirmed: true })
    modal.mockReturnValue(question.answer)
    const late = call({ url: '/api/a' })
    refuseLogin()
    await Promise.allSettled([late, call({ url: '/api/a' })])
    await vi.waitFor(() => expect(asked()).toEqual(['登录已过期，请重新登录']))
    question.release()
    await vi.waitFor(() => expect(storage.get('loginEnd')).toBeUndefined())
  })

  test('asks once for a missing nickname, and all that waited go on with it', async () => {
    let nickname = ''
    const calls = planServer({
      a: () => (nickname ? 'done' : new Refused(-2)),
      'users/editdata': (data) => void (nickname = data.nickname ?? ''),
      'users/info': () => ({ id: 7, name: nickname, token: 'ann' }),
    })
    modal.mockImplementation(async ({ confirm }) => {
      await expect(Promise.resolve(confirm?.('')).then()).rejects.toBe('请输入昵称')
      await confirm?.('安妮')
      return { confirmed: true }
    })
    const answers = await Promise.all([call({ url: '/api/a' }), call({ url: '/api/a' })])
    expect(answers.map(({ data }) => data)).toEqual(['done', 'done'])
    expect(asked()).toEqual(['设置昵称'])
    expect(calls.filter(([name]) => name === 'users/editdata')).toHaveLength(1)

    nickname = ''
    modal.mockResolvedValue({ confirmed: false })
    await expect(call({ url: '/api/a' })).rejects.toMatchObject({ code: -1, msg: '请设置昵称！' })
  })

  test('forgets what the server says is gone', async () => {
    planServer({
      plan: () => new Refused(-4001, '计划不存在', { planId: 1 }),
      task: () => new Refused(-4002, '任务不存在', { taskId: 2, force: 1 }),
      dialog: () => new Refused(-4003, '会话不存在', { dialogId: 3 }),
    })
    plans.set({ id: 1 })
    tasks.set({ id: 2 })
    dialogs.set({ id: 3 })
    state.taskArchiveView = 2
    await Promise.allSettled(['plan', 'task', 'dialog'].map((name) => call({ url: `/api/${name}` })))
    expect([plans, tasks, dialogs].map((records) => records.list.value)).toEqual([[], [], []])
  })
})

test.each([
  ['of ours', `${location.origin}/a.pdf?id=5`, `${location.origin}/a.pdf?id=5&token=ann`],
  ['of a foreign server', 'https://files.example/a.pdf', 'https://files.example/a.pdf'],
  ['that is none', 'https://', 'https://'],
])('the address of a file %s', (_whose, address, opened) => {
  planServer()
  expect(downUrl(address)).toBe(opened)
})

describe('a list', () => {
  const times = (calls: [string, Record<string, unknown>][], name: string) =>
    calls.filter(([path]) => path === name).map(([, { timerange }]) => timerange)

  test('counts from the time of asking, and only once the last page is in', async () => {
    vi.useFakeTimers({ now: 1_000_000 })
    let broken = true
    const calls = planServer({
      'dialog/list': ({ current }) => {
        vi.setSystemTime(Date.now() + 10_000)
        if (current === 2 && broken) return new Refused(500)
        return { records: [{ id: current, name: 'a' }], current, pages: 2, total: 2, deleted_id: [9] }
      },
    })
    dialogs.set({ id: 9 })
    await expect(getDialogAuto()).rejects.toMatchObject({ code: 500 })
    broken = false
    await getDialogAuto()
    await getDialogAuto()
    expect(times(calls, 'dialog/list')).toEqual(['0,0', '0,0', '0,0', '0,0', '1020,1020', '1020,1020'])
    expect(dialogs.list.value.map(({ id }) => id)).toEqual([1, 2])
  })

  test("counts by the server's clock, and hears of deletions although there were none before", async () => {
    vi.useFakeTimers({ now: 1_000_000 })
    const calls = planServer({ 'dialog/list': () => ({ records: [] }) }, 60_000)
    await getDialogAuto()
    await getDialogAuto()
    expect(times(calls, 'dialog/list')).toEqual(['0,0', '0,940'])
  })

  test('a plan that was let go comes back with all of its tasks', async () => {
    const calls = planServer({
      'plan/task/list': () => ({ records: [{ id: 1, planId: 1 }], deleted_id: [7] }),
    })
    vi.useFakeTimers({ now: 1_000_000 })
    await getTaskForPlan(1)
    forgetPlan(1)
    await getTaskForPlan(1)
    expect(times(calls, 'plan/task/list')).toEqual(['0,0', '0,1000'])
  })

  test('tasks of a plan count by themselves, sub-tasks are always all', async () => {
    const calls = planServer({
      'plan/task/list': ({ planId }) => ({ records: [{ id: 1, planId, parentId: 0 }] }),
    })
    vi.useFakeTimers({ now: 1_000_000 })
    for (const planId of [1, 2, 1]) await getTaskForPlan(planId)
    tasks.set({ id: 5, parentId: 3 })
    await getTaskForParent(3)
    await getTaskForParent(3)
    expect(times(calls, 'plan/task/list')).toEqual(['0,0', '0,0', '1000,1000', '0,0', '0,0'])
    expect(tasks.get(5)).toBeUndefined()
  })

  test('stands also where the server sends nothing in the place of a list, a record or a number', async () => {
    planServer({
      'dialog/list': () => ({
        records: [null, { id: 1, name: null, unread: null, mentionIds: null, lastMsg: null }],
      }),
      'plan/task/list': () => null,
      'dialog/todo': () => null,
    })
    await getDialogAuto()
    await getTaskForPlan(1)
    await getDialogTodo(1)
    expect(dialogs.get(1)).toMatchObject({ name: null, todoNum: 0 })
  })

  test('of conversations says why it does not come when the server knows no such person', async () => {
    planServer({ 'users/info': () => null })
    await expect(getUserInfo()).rejects.toMatchObject({ msg: '没有找到您的消息账号' })
    expect(state.dialogsFailure).toBeTruthy()
  })

  test("a project's late answers are dropped, and hold up nothing of the next one", async () => {
    const { answer, release } = held({ records: [{ id: 1, name: 'old' }] })
    const answers = [answer, { records: [{ id: 2, name: 'new' }] }]
    planServer({ 'dialog/list': () => answers.shift() })
    const old = expect(getDialogAuto()).rejects.toMatchObject({ reason: 'aborted' })
    await expect(getDialogAuto()).rejects.toMatchObject({ msg: 'Loading' })
    handleClearCache()
    state.projectId = 'p2'
    const next = getDialogAuto()
    release()
    await Promise.all([old, next])
    expect(dialogs.list.value.map(({ name }) => name)).toEqual(['new'])
  })

  test('another person at the same login finds nothing of the one before', async () => {
    planServer({ 'users/info': () => ({ id: 8, name: 'Bob', token: 'bob', projectId: 'p2' }) })
    state.userInfo = { id: 7, name: 'Ann', token: 'ann' }
    dialogs.set({ id: 1 })
    await getUserInfo()
    expect([dialogs.list.value, state.userId, state.userToken]).toEqual([[], 8, 'bob'])
    expect(storage.get('userInfo')).toMatchObject({ id: 8, userId: 8, nickname: 'Bob', token: 'bob' })
  })
})
