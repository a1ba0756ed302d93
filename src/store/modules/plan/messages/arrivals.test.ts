import { beforeEach, describe, expect, test, vi } from 'vitest'
import { saveDialog } from '../dialogs/cache'
import type { DialogRecord } from '../dialogs/types'
import { saveInDialog } from '../dialogs/views'
import { receive } from '../socket/frames'
import { dialogs, messages, state, tasks, todos } from '../state'
import { held, planServer, Refused } from '../testServer'
import { saveDialogMsg } from './cache'
import { getDialogMsgs, getDialogMsgsInTurn } from './pages'
import { dialogMsgRead } from './read'
import type { DialogMessage } from './types'

const said = (id: number, more: Partial<DialogMessage<'text'>> = {}): DialogMessage => ({
  id,
  dialogId: 1,
  userId: 8,
  type: 'text',
  msg: { text: `message ${id}` },
  createTime: `2026-03-01 10:00:${id}`,
  ...more,
})
const frame = (mode: string, data: object, more = {}) =>
  receive(JSON.stringify({ type: 'dialog', mode, data, ...more }), () => {})

const before = {
  id: 1,
  name: '安全',
  unread: 2,
  unreadOne: 11,
  mention: 0,
  userMs: 100,
  lastMsg: said(12),
  lastTime: said(12).createTime,
} satisfies DialogRecord
const row = () => dialogs.get(1)
const shown = () => messages.list.value.map(({ id }) => id)

const orders = <T>(all: T[]): T[][] =>
  all.length < 2
    ? [all]
    : all.flatMap((one, at) =>
        orders(all.filter((_one, other) => other !== at)).map((rest) => [one, ...rest]),
      )

beforeEach(() => {
  planServer()
  saveDialog(before)
  saveDialogMsg([said(11), said(12)])
})

describe('a new message', () => {
  const next = said(13, { userMs: 200, mention: 1 })
  const arrivals = {
    frame: () => frame('add', next),
    'frame again': () => frame('add', next),
    'loaded ahead': () => saveDialogMsg(next),
    'fresh list': () =>
      saveDialog({ ...before, unread: 3, mention: 1, mentionIds: [13], userMs: 200, lastMsg: next }),
    'late answer': () => saveDialog(before),
  }

  test('stands once with right counts, in whatever order it arrives', () => {
    for (const order of orders(Object.keys(arrivals) as (keyof typeof arrivals)[])) {
      planServer()
      saveDialog(before)
      saveDialogMsg([said(11), said(12)])
      order.forEach((arrival) => arrivals[arrival]())
      const { unread, unreadOne, mention, mentionIds, userMs, lastMsg } = row()!
      expect({
        order,
        shown: shown(),
        unread,
        unreadOne,
        mention,
        mentionIds,
        userMs,
        last: lastMsg?.id,
      }).toEqual({
        order,
        shown: [11, 12, 13],
        unread: 3,
        unreadOne: 11,
        mention: 1,
        mentionIds: [13],
        userMs: 200,
        last: 13,
      })
    }
  })

  test('counts once even if the server does not say when it counted', () => {
    frame('add', said(15))
    frame('add', said(15))
    expect([row()?.unread, row()?.unreadOne, row()?.userMs]).toEqual([3, 11, 100])
  })

  test('counts beside those that the phone missed, however late their counts come', () => {
    frame('add', said(17, { userMs: 300 }))
    saveDialog({ ...before, unread: 4, userMs: 250, lastMsg: said(16) })
    expect([row()?.unread, row()?.lastMsg?.id]).toEqual([5, 17])
    saveDialog({ ...before, unread: 0, unreadOne: 0, userMs: 400, lastMsg: said(17) })
    saveDialog({ ...before, unread: 5, userMs: 300, lastMsg: said(17) })
    expect([row()?.unread, row()?.unreadOne]).toEqual([0, 0])
  })

  test("one's own shows at once, never counts, and stays the last when a list comes that was on its way", () => {
    frame('add', said(13, { userId: 7, userMs: 300 }))
    saveDialog({ ...before, userMs: 200 })
    expect([shown(), row()?.unread, row()?.lastMsg?.id]).toEqual([[11, 12, 13], 2, 13])
  })

  test('counts once for its task and for the message that it answers', () => {
    tasks.set({ id: 5, dialogId: 1, msgNum: 1 })
    const answer = said(14, { replyId: 12 })
    frame('chat', answer)
    frame('chat', answer)
    frame('add', answer)
    expect([tasks.get(5)?.msgNum, messages.get(12)?.replyNum]).toEqual([2, 1])
  })

  test('that was withdrawn does not come back with an answer that was under way', () => {
    frame('add', next)
    frame('delete', { id: 13, dialogId: 1, lastMsg: said(12) })
    saveDialogMsg(next)
    saveDialog({ ...before, userMs: 300, lastMsg: next })
    expect([shown(), row()?.lastMsg?.id]).toEqual([[11, 12], 12])
  })

  test('that was the only one leaves an empty conversation when it is withdrawn', () => {
    frame('delete', { id: 12, dialogId: 1 })
    expect([shown(), row()?.lastMsg]).toEqual([[11], null])
  })

  test('that was withdrawn leaves no gap', () => {
    frame('add', { ...next, prevId: 12 })
    frame('add', said(14, { prevId: 13 }))
    frame('delete', { id: 13, dialogId: 1, lastMsg: said(14) })
    expect(messages.get(14)?.prevId).toBe(12)
  })

  test('that was withdrawn before it came never shows nor counts', () => {
    frame('delete', { id: 13, dialogId: 1, lastMsg: said(12) })
    frame('add', next)
    expect([shown(), row()?.unread, row()?.lastMsg?.id]).toEqual([[11, 12], 2, 12])
  })

  test.each([
    ['before it came', ['update', 'add']],
    ['after it came', ['add', 'update']],
  ])('that was edited %s shows its new words, and a late answer changes nothing', (_when, modes) => {
    const edited = { ...next, msg: { text: 'better' }, modify: 1 }
    for (const mode of modes) frame(mode, mode === 'add' ? next : edited)
    const old = { ...next, modify: 0 }
    saveDialogMsg(old)
    saveDialog({ ...before, lastMsg: old, userMs: 300 })
    expect([messages.get(13)?.msg, row()?.lastMsg?.msg]).toEqual([edited.msg, edited.msg])
  })

  test('counts also while the record of its conversation is under way', async () => {
    const early = held({ id: 2, name: 'Bob', unread: 1, userMs: 1, lastMsg: said(21) })
    const answers = [early.answer, { id: 2, name: 'Bob', unread: 3, userMs: 3, lastMsg: said(23) }]
    const calls = planServer({ 'dialog/one': () => answers.shift() })
    frame('add', said(21, { dialogId: 2, userMs: 1 }))
    await vi.waitFor(() => expect(calls).toHaveLength(1))
    for (const id of [22, 23]) frame('add', said(id, { dialogId: 2, userMs: id - 20 }))
    early.release()
    await vi.waitFor(() => expect(dialogs.get(2)).toMatchObject({ unread: 3, lastMsg: { id: 23 } }))
    expect(calls).toHaveLength(2)
  })

  test('an older one that comes late does not become the last', () => {
    frame('add', said(14))
    frame('add', said(13))
    expect(row()?.lastMsg?.id).toBe(14)
  })
})

test('news of a conversation that is not listed here do not list it, and a reader changes no to-dos', async () => {
  const calls = planServer({ 'dialog/todo': () => [{ id: 1, dialogId: 9, msgId: 31 }] })
  saveDialogMsg([said(31, { dialogId: 9 }), said(32, { dialogId: 9 })])
  frame('updateTopMsg', { dialogId: 9, topMsgId: 31 })
  frame('groupUpdate', { id: 9, name: 'elsewhere' })
  frame('readed', said(32, { dialogId: 9, todo: 0 }))
  frame('update', said(31, { dialogId: 9, todo: 1 }))
  await vi.waitFor(() => expect(todos.get(1)).toBeTruthy())
  expect([dialogs.get(9), calls]).toEqual([undefined, [['dialog/todo', { dialogId: 9 }]]])
})

describe('reading', () => {
  test('reports what was read together, and leaves what came meanwhile unread', async () => {
    vi.useFakeTimers()
    const { answer, release } = held([{ id: 1, unread: 0, unreadOne: 0, userMs: 300 }])
    const calls = planServer({ 'dialog/msg/read': () => answer })
    saveDialog(before)
    saveDialogMsg([said(11), said(12), said(13)])
    for (const id of [11, 12]) dialogMsgRead(messages.get(id))
    expect(row()?.unreadOne).toBe(0)
    await vi.advanceTimersByTimeAsync(60)
    saveDialogMsg(said(14))
    release()
    await vi.advanceTimersByTimeAsync(60)
    const reported = { id: [11, 12].map((id) => ({ id, dialogId: id === 11 ? 1 : 0 })) }
    expect(calls).toEqual([['dialog/msg/read', reported]])
    expect(messages.list.value.filter(({ readTime }) => readTime).map(({ id }) => id)).toEqual([11, 12, 13])
    expect([row()?.unread, state.readLoadNum]).toEqual([0, 1])
    vi.useRealTimers()
  })

  test('a report that failed goes out with the next one, or by itself; what was read stays read', async () => {
    vi.useFakeTimers()
    let lost = true
    const calls = planServer({ 'dialog/msg/read': () => (lost ? new Refused(500) : []) })
    saveDialogMsg([said(11), said(12)])
    dialogMsgRead(messages.get(11))
    await vi.advanceTimersByTimeAsync(60)
    lost = false
    saveDialogMsg(said(11, { readTime: null }))
    dialogMsgRead(messages.get(12))
    await vi.advanceTimersByTimeAsync(60)
    expect(calls.map(([, { id }]) => id)).toEqual([
      [{ id: 11, dialogId: 0 }],
      [
        { id: 11, dialogId: 0 },
        { id: 12, dialogId: 0 },
      ],
    ])
    expect(messages.get(11)?.readTime).toBeTruthy()

    lost = true
    saveDialogMsg(said(13))
    dialogMsgRead(messages.get(13))
    await vi.advanceTimersByTimeAsync(1000)
    lost = false
    await vi.advanceTimersByTimeAsync(10_000)
    expect(calls.slice(2).map(([, { id }]) => id)).toEqual(Array(2).fill([{ id: 13, dialogId: 0 }]))
    vi.useRealTimers()
  })
})

describe('a page of a conversation', () => {
  const time = Math.floor(new Date('2026-03-01T10:00:30').getTime() / 1000)
  const page = { list: [said(13, { prevId: 12 })], time, dialog: { id: 1 } }

  test.each([
    ['the newest page removes what the server no longer has there', {}, page.list, [11, 12, 13, 31]],
    ['a page before others leaves those behind it', { prevId: 13 }, page.list, [11, 12, 13, 14, 31]],
    ['a jump to where nothing is removes nothing', { positionId: 13 }, [], [11, 12, 14, 31]],
    ['the answers to a message remove nothing', { msgId: 5 }, page.list, [11, 12, 13, 14, 31]],
    ['a kind of messages removes nothing', { msgType: 'file' }, page.list, [11, 12, 13, 14, 31]],
  ])('%s', async (_what, query, list, left) => {
    planServer({ 'dialog/msg/list': () => ({ ...page, list }) })
    saveDialogMsg([said(11), said(12), said(14), said(31)])
    await getDialogMsgs({ dialogId: 1, ...query })
    expect(shown().sort()).toEqual(left)
  })

  test('comes once at a time, and a second chat keeps what it shows when another one begins anew', async () => {
    const answers = [new Refused(500), page]
    planServer({ 'dialog/msg/list': () => answers.shift() })
    saveDialogMsg([said(11), said(12)])
    const first = getDialogMsgs({ dialogId: 1, prevId: 12 })
    await expect(getDialogMsgs({ dialogId: 1, prevId: 12 })).rejects.toMatchObject({ msg: 'Loading' })
    await expect(first).rejects.toMatchObject({ code: 500 })
    for (const uid of ['one', 'other']) saveInDialog({ uid, dialogId: 1 })
    await getDialogMsgs({ dialogId: 1, msgType: 'file', clear_before: true })
    expect(shown()).toEqual([11, 12, 13])
  })

  test('those who wait for their turn get their pages one after the other', async () => {
    const { answer, release } = held(page)
    const calls = planServer({ 'dialog/msg/list': () => answer })
    const first = getDialogMsgs({ dialogId: 1 })
    const others = [12, 11].map((prevId) => getDialogMsgsInTurn({ dialogId: 1, prevId }))
    await vi.waitFor(() => expect(calls).toHaveLength(1))
    release()
    await Promise.all([first, ...others])
    expect(calls.map(([, { prevId }]) => prevId)).toEqual([undefined, 12, 11])
  })
})
