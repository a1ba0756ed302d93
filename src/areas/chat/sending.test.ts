import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { personal } from '@/session'
import { usePlanStore } from '@/store/modules/plan'
import { saveDialog } from '@/store/modules/plan/dialogs/cache'
import { saveDialogMsg } from '@/store/modules/plan/messages/cache'
import { planServer, Refused } from '@/store/modules/plan/testServer'
import { giveUp, openOutbox, outboxOf, postFile, postText, sendAgain } from './sending'

const said = (id: number, text: string) => ({
  id,
  dialogId: 1,
  userId: 7,
  type: 'text',
  msg: { text },
  createTime: '2026-03-01 10:00:00',
})
const text = '<p>收到</p>'
const waiting = () => outboxOf(1).waiting
const shown = () => [...usePlanStore().messagesOf(1), ...waiting().map(({ message }) => message)].length

beforeEach(() => {
  setActivePinia(createPinia())
  waiting().forEach(({ message }) => giveUp(1, message.id))
})

function open(answers: Parameters<typeof planServer>[0]) {
  const calls = planServer(answers)
  saveDialog({ id: 1, name: '安全' })
  saveDialogMsg(said(10, '<p>早</p>') as never)
  return calls
}

test('a message whose answer got lost is not sent a second time', async () => {
  const calls = open({
    'dialog/msg/sendtext': () => Promise.reject(new TypeError('lost')),
    'dialog/msg/latest': () => ({ data: [said(11, text)] }),
  })
  await postText(1, { text })
  expect([shown(), waiting()[0]?.failure]).toEqual([2, expect.stringContaining('没有收到答复')])
  await sendAgain(1, waiting()[0]!.message.id)
  await flushPromises()
  expect([shown(), waiting()]).toEqual([2, []])
  expect(calls.filter(([name]) => name === 'dialog/msg/sendtext')).toHaveLength(1)
})

test('what the server refused says why, and goes out once it may', async () => {
  let muted = true
  open({ 'dialog/msg/sendtext': () => (muted ? new Refused(500, '当前会话已禁言') : said(11, text)) })
  await postText(1, { text })
  expect(waiting()[0]?.failure).toBe('当前会话已禁言')
  muted = false
  await sendAgain(1, waiting()[0]!.message.id)
  expect([shown(), waiting()]).toEqual([2, []])
})

test('what was under way when the app was closed is there again', async () => {
  open({ 'dialog/msg/sendtext': () => new Promise(() => {}) })
  void postText(1, { text })
  await postFile(1, { path: '_doc/裂缝.pdf', name: '裂缝.pdf', size: 9, type: 'application/pdf' })
  vi.resetModules()
  expect(personal.get('typed:unsent 1')).toHaveLength(2)
  const next = await import('./sending')
  next.openOutbox(1)
  expect(next.outboxOf(1).waiting).toMatchObject([
    { failure: '还没有发出去', message: { msg: { text } } },
    { failure: expect.any(String), message: { msg: { path: '_doc/裂缝.pdf' } } },
  ])
  openOutbox(1)
})
