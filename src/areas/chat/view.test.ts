// @vitest-environment jsdom
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { effectScope, nextTick, shallowReactive } from 'vue'
import { usePlanStore, type DialogMessage } from '@/store/modules/plan'
import { saveDialog } from '@/store/modules/plan/dialogs/cache'
import { saveDialogMsg } from '@/store/modules/plan/messages/cache'
import { receive } from '@/store/modules/plan/socket/frames'
import { held, planServer, Refused } from '@/store/modules/plan/testServer'
import { useView } from './view'

vi.mock('@/platform/pages', async (original) => ({
  ...(await original<object>()),
  usePage: () => ({ visible: true }),
  onRefresh: () => {},
}))

const said = (id: number): DialogMessage => ({
  id,
  dialogId: 2,
  userId: 8,
  type: 'text',
  msg: {},
  createTime: '2026-03-01 10:00:00',
})

test('a chat that is opened again while its first visit still loads waits for that', async () => {
  setActivePinia(createPinia())
  const page = held({ dialog: { id: 1, name: '安全' }, list: [] })
  const calls = planServer({ 'dialog/msg/list': () => page.answer })
  saveDialog({ id: 1, name: '安全' })
  const visit = () => {
    const scope = effectScope(true)
    return { view: scope.run(() => useView({ dialogId: 1, msgId: 0 }))!, leave: () => scope.stop() }
  }
  const asked = () => calls.filter(([name]) => name === 'dialog/msg/list').length

  const first = visit()
  await vi.waitFor(() => expect(asked()).toBe(1))
  first.leave()
  const { view, leave } = visit()
  page.release()
  await vi.waitFor(() => expect(view.prepared.value).toBe(true))
  expect(view.failure.value).toBeUndefined()
  leave()
})

test('what came below is read once its reader gets there, and nothing by the opening alone', async () => {
  setActivePinia(createPinia())
  const dialog = { id: 2, name: '安全', unread: 9, unreadOne: 4 }
  const calls = planServer({
    'dialog/msg/list': () => ({ dialog, list: [said(4), said(5)] }),
    'dialog/msg/read': () => [{ id: 2, unread: 0 }],
  })
  const read = () => calls.filter(([name]) => name === 'dialog/msg/read').map(([, data]) => data.id)
  saveDialog(dialog)
  saveDialogMsg(said(5))
  const scope = effectScope(true)
  const view = scope.run(() => useView({ dialogId: 2, msgId: 0 }))!
  await nextTick()
  const list = shallowReactive({ follows: true, toEnd: vi.fn(), toRow: vi.fn(), boxOf: vi.fn() })
  view.list.value = list
  // The first unread message passes through the screen while the list moves to its end.
  for (const top of [300, -200]) {
    list.boxOf.mockReturnValue({ top })
    view.seen({ first: 0, last: 1, tail: 0, height: 600 })
  }
  await vi.waitFor(() => expect(view.marker.value?.label).toBe('未读消息9条'))
  expect(read()).toEqual([])

  list.follows = false
  const arrive = (data: DialogMessage) =>
    receive(JSON.stringify({ type: 'dialog', mode: 'add', data }), vi.fn())
  arrive(said(6))
  arrive(said(7))
  await vi.waitFor(() => expect(view.below.value).toBe(2))
  expect(view.marker.value?.label).toBe('未读消息9条')
  list.follows = true
  await vi.waitFor(() => expect(read()).toHaveLength(1))
  expect(read()[0]).toMatchObject([{ id: 4 }, { id: 5 }, { id: 6 }, { id: 7 }])
  list.follows = false
  expect(view.below.value).toBe(0)
  scope.stop()
})

test('of many messages that came while the line was dead, none is read before their reader has the first in sight', async () => {
  setActivePinia(createPinia())
  const missed = Array.from({ length: 8 }, (_, at) => said(at + 11))
  let page = { dialog: { id: 2, name: '安全', unread: 0, unreadOne: 0 }, list: [] as DialogMessage[] }
  const calls = planServer({ 'dialog/msg/list': () => page, 'dialog/msg/read': () => [] })
  const read = () => calls.flatMap(([name, { id }]) => (name === 'dialog/msg/read' ? [id] : []))
  const scope = effectScope(true)
  const view = scope.run(() => useView({ dialogId: 2, msgId: 0 }))!
  const list = shallowReactive({ follows: true, toEnd: vi.fn(), toRow: vi.fn(), boxOf: vi.fn() })
  view.list.value = list
  await vi.waitFor(() => expect(view.prepared.value).toBe(true))

  page = { dialog: { ...page.dialog, unread: 8, unreadOne: 11 }, list: missed }
  usePlanStore().wsOpenNum = 2
  await vi.waitFor(() => expect(view.marker.value).toEqual({ label: '未读消息8条', msgId: 11 }))
  receive(JSON.stringify({ type: 'dialog', mode: 'add', data: said(19) }), vi.fn())
  await vi.waitFor(() => expect(read()).toEqual([[{ id: 19, dialogId: 0 }]]))

  list.boxOf.mockImplementation((id) => (id === 11 ? { top: 300 } : undefined))
  view.seen({ first: 0, last: 5, tail: 0, height: 600 })
  await vi.waitFor(() => expect(read()).toHaveLength(2))
  expect(read()[1]).toMatchObject(missed.map(({ id }) => ({ id })))
  scope.stop()
})

test('whoever reads further up when the line returns reads on from there, and one of their own shows that it was dead', async () => {
  setActivePinia(createPinia())
  const server = Array.from({ length: 10 }, (_, at) => said(at + 1))
  const calls = planServer({
    'dialog/msg/list': ({ nextId = 1 }) => ({
      dialog: { id: 2 },
      list: server.filter(({ id }) => id >= nextId).map((one) => ({ ...one, prevId: one.id - 1, nextId: 0 })),
    }),
  })
  const asked = () => calls.filter(([name]) => name === 'dialog/msg/list').map(([, { nextId }]) => nextId)
  const scope = effectScope(true)
  const view = scope.run(() => useView({ dialogId: 2, msgId: 0 }))!
  const last = () => view.messages.value.at(-1)?.id
  await vi.waitFor(() => expect(view.prepared.value).toBe(true))
  const list = shallowReactive({ follows: false, toEnd: vi.fn(), toRow: vi.fn(), boxOf: vi.fn() })
  view.list.value = list
  const see = (first: number, last: number) => view.seen({ first, last, tail: 0, height: 600 })
  see(2, 5)

  usePlanStore().wsOpenNum = 2
  await nextTick()
  server.push(said(11), said(12))
  saveDialogMsg(said(12))
  await nextTick()
  expect([last(), view.goesOn.value, asked()]).toEqual([10, true, [undefined]])
  see(6, 9)
  await vi.waitFor(() => expect(view.messages.value).toHaveLength(12))
  expect(asked()).toEqual([undefined, 11])

  list.follows = true
  see(8, 11)
  await vi.waitFor(() => expect(asked()).toEqual([undefined, 11, undefined]))
  server.push(said(13), { ...said(14), userId: 7 })
  saveDialogMsg({ ...server.at(-1)!, prevId: 13 })
  await vi.waitFor(() => expect(view.messages.value).toHaveLength(14))
  scope.stop()
})

test.each<[string, (view: ReturnType<typeof useView>) => void]>([
  ['with the first connection', () => (usePlanStore().wsOpenNum = 1)],
  ['when its reader moves', (view) => view.seen({ first: 0, last: 5, tail: 0, height: 600 })],
])('a chat that was opened without a network loads %s', async (_when, happens) => {
  setActivePinia(createPinia())
  let isOnline = false
  planServer({
    'dialog/msg/list': () => {
      if (!isOnline) throw new Error('offline')
      return { dialog: { id: 1, name: '安全' }, list: [] }
    },
  })
  const scope = effectScope(true)
  const view = scope.run(() => useView({ dialogId: 1, msgId: 0 }))!
  await vi.waitFor(() => expect(view.failure.value).toBe('消息没有加载出来'))
  isOnline = true
  happens(view)
  await vi.waitFor(() => expect(view.prepared.value).toBe(true))
  expect(view.failure.value).toBeUndefined()
  scope.stop()
})

test('a conversation that somebody marked as unread loses the mark once it was opened', async () => {
  setActivePinia(createPinia())
  const dialog = { id: 3, name: '安全', unread: 0, markUnread: 1 }
  const calls = planServer({
    'dialog/msg/list': () => ({ dialog, list: [] }),
    'dialog/msg/mark': () => ({ ...dialog, markUnread: 0 }),
  })
  saveDialog(dialog)
  const scope = effectScope(true)
  scope.run(() => useView({ dialogId: 3, msgId: 0 }))
  await vi.waitFor(() => expect(usePlanStore().dialogById(3)?.markUnread).toBe(0))
  expect(calls.find(([name]) => name === 'dialog/msg/mark')?.[1]).toEqual({ type: 'read', dialogId: 3 })
  scope.stop()
})

test('whoever no longer belongs to a conversation is told so in the words of the server, until they are let in again', async () => {
  setActivePinia(createPinia())
  const dialog = { id: 4, name: '夜班' }
  let isMember = false
  planServer({
    'dialog/msg/list': () =>
      isMember ? { dialog, list: [said(9)] } : new Refused(-4003, '会话不存在或已被删除', { dialogId: 4 }),
  })
  const scope = effectScope(true)
  const view = scope.run(() => useView({ dialogId: 4, msgId: 0 }))!
  await vi.waitFor(() => expect(view.isGone.value).toBe(true))
  expect(view.failure.value).toBe('会话不存在或已被删除')
  isMember = true
  saveDialog(dialog)
  await vi.waitFor(() => expect(view.prepared.value).toBe(true))
  expect([view.isGone.value, view.failure.value]).toEqual([false, undefined])
  scope.stop()
})
