import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { unsentOf } from '@/session'
import { usePlanStore } from '@/store/modules/plan'
import { saveDialog } from '@/store/modules/plan/dialogs/cache'
import { saveDialogMsg } from '@/store/modules/plan/messages/cache'
import { held, planServer, Refused } from '@/store/modules/plan/testServer'
import { listed } from './listing'
import { giveUp, openOutbox, outboxOf } from './outboxes'
import { postEdit, postFile, postText, sendAgain } from './sending'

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

test('texts go out one after the other, and one that fails lets the next pass', async () => {
  const first = held(new Refused(500, '内容含有违禁词'))
  const texts = { today: '<p>今晚八点浇筑</p>', tomorrow: '<p>更正：改到明早六点</p>' }
  const calls = open({
    'dialog/msg/sendtext': ({ text }) => (text === texts.today ? first.answer : said(11, texts.tomorrow)),
  })
  const sent = [postText(1, { text: texts.today }), postText(1, { text: texts.tomorrow })]
  const asked = () => calls.filter(([name]) => name === 'dialog/msg/sendtext').length
  await flushPromises()
  expect([waiting().map(({ message }) => message.msg), asked()]).toMatchObject([
    [{ text: texts.today }, { text: texts.tomorrow }],
    1,
  ])
  first.release()
  await Promise.all(sent)
  expect([asked(), waiting()]).toMatchObject([2, [{ failure: '内容含有违禁词', after: undefined }]])
})

test('new words of a message stand at once, and are kept when the server does not take them', async () => {
  const [lost, kept] = [held(new Refused(500, '消息已锁定')), '<p>早上好</p>']
  const calls = open({
    'dialog/msg/sendtext': ({ text }) => (text === kept ? said(10, kept) : lost.answer),
  })
  const edit = postEdit(1, 10, { text: '<p>晚</p>' })
  const next = postEdit(1, 10, { text: kept })
  expect(
    listed(usePlanStore().messagesOf(1), [waiting()[0]!.message], { msgId: 0, msgType: '' }),
  ).toMatchObject([{ id: 10, createTime: expect.any(String), msg: { text: kept } }])
  lost.release()
  await Promise.all([edit, next])
  expect([waiting(), usePlanStore().messageById(10)?.msg]).toEqual([[], { text: kept }])
  expect(calls.at(-1)?.[1]).toMatchObject({ updateId: 10, text: kept })

  await postEdit(1, 10, { text: '<p>晚</p>' })
  expect(waiting()).toMatchObject([
    { failure: '消息已锁定', message: { id: 10, msg: { text: '<p>晚</p>' } } },
  ])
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
  Object.assign(unsentOf('task/7/name'), { words: '支模', data: { next: '支模', known: [''] } })
  vi.resetModules()
  const next = await import('./outboxes')
  next.openOutboxes()
  expect(next.outboxOf(1).waiting).toMatchObject([
    { failure: '还没有发出去', message: { msg: { text } } },
    { failure: expect.any(String), message: { msg: { path: '_doc/裂缝.pdf' } } },
  ])
  openOutbox(1)
})
