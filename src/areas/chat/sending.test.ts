import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { usePlanStore } from '@/store/modules/plan'
import { saveDialog } from '@/store/modules/plan/dialogs/cache'
import { saveDialogMsg } from '@/store/modules/plan/messages/cache'
import { held, planServer, Refused } from '@/store/modules/plan/testServer'
import { listed } from './listing'
import { giveUp, outboxOf } from './outboxes'
import { postEdit, postText, sendAgain } from './sending'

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

test.each([
  ['the list of conversations is there', { id: 1, name: '安全', lastMsg: said(10, text) }],
  ['nothing is there', undefined],
])(
  'the same words said earlier are no sign of arrival: the app has just started, %s',
  async (_when, known) => {
    const calls = planServer({
      'dialog/one': () => ({ id: 1, lastMsg: said(10, text) }),
      'dialog/msg/sendtext': () => Promise.reject(new TypeError('lost')),
      'dialog/msg/latest': () => ({ data: [] }),
    })
    if (known) saveDialog(known as never)
    await postText(1, { text })
    saveDialogMsg(said(10, text) as never)
    expect(waiting()).toMatchObject([{ after: 10, failure: expect.any(String) }])
    await sendAgain(1, waiting()[0]!.message.id)
    expect(waiting()).toHaveLength(1)
    expect(calls.filter(([name]) => name === 'dialog/msg/sendtext')).toHaveLength(2)
  },
)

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
  await flushPromises()
  expect(calls.filter(([name]) => name === 'dialog/msg/sendtext')).toHaveLength(1)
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

test('a message that hangs, or has arrived without its answer, holds back none that follow', async () => {
  const texts = ['<p>开会了</p>', '<p>材料到了</p>', '<p>洞口没盖</p>']
  const calls = open({ 'dialog/msg/sendtext': () => new Promise(() => {}) })
  const left = () => calls.filter(([name]) => name === 'dialog/msg/sendtext').map(([, { text }]) => text)
  vi.useFakeTimers()
  for (const text of texts) void postText(1, { text })
  await vi.advanceTimersByTimeAsync(4000)
  expect(left()).toEqual(texts.slice(0, 1))
  await vi.advanceTimersByTimeAsync(2000)
  expect(left()).toEqual(texts.slice(0, 2))
  // The socket tells of it.
  saveDialogMsg(said(11, texts[1]!) as never)
  await vi.advanceTimersByTimeAsync(100)
  expect(left()).toEqual(texts)
  vi.useRealTimers()
})

test('what is written in a dead spot goes out in its order once there is a network', async () => {
  const texts = ['<p>第一条</p>', '<p>第二条</p>']
  let id = 10
  const calls = open({ 'dialog/msg/sendtext': ({ text }) => said(++id, text ?? '') })
  const network = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  window.dispatchEvent(new Event('offline'))
  const sent = texts.map((text) => postText(1, { text }))
  await flushPromises()
  expect(calls).toEqual([])
  network.mockReturnValue(true)
  window.dispatchEvent(new Event('online'))
  await Promise.all(sent)
  expect([calls.map(([, { text }]) => text), waiting()]).toEqual([texts, []])
})
