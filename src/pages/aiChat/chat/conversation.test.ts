/*
 * Runs conversations against a fake assistant, with fake timers for the pace of typing and of
 * repeated requests. Each question adds a record to `asked`, through which a test plays the
 * server, while `stored.pages` is what the history returns. Opening again doesn't end the former
 * conversation: both live on in one scope, as when a page is left while its question is on its
 * way. Before each test `asked`, the unsent questions and `unfinished` are emptied, but
 * `stored.isAway` is not, so a test that sets it must put it back.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { forgetUnsent } from '@/session'
import type { AiMessage } from '@/utils/api/assistant'
import type { AiStreamEvent } from './answer'
import { useConversation } from './conversation'
import type { AiStreamRequest } from './stream'

interface Asked {
  question: AiStreamRequest
  tell: (event: string, content?: string) => void
  end: () => void
  /** It ends as if everything had been said. */
  cut: () => void
  fail: () => void
}

/**
 * Hoisted, because the factories of `vi.mock` run before the rest of this module and need these.
 */
const { asked, stored, unfinished, read } = vi.hoisted(() => ({
  asked: [] as Asked[],
  stored: { pages: [] as AiMessage[][], isAway: false },
  unfinished: vi.fn(),
  read: vi.fn(async () => {}),
}))
vi.mock('./stream', () => ({
  failureText: String,
  askAssistant: (question: AiStreamRequest, onEvent: (event: AiStreamEvent) => void, signal: AbortSignal) =>
    new Promise<void>((resolve, reject) => {
      // Read before the push, so the first answer of a test has id 100 and the next 101.
      const messageId = 100 + asked.length
      const tell = (event: string, content?: string) =>
        void (signal.aborted || onEvent({ event, content, messageId }))
      const fail = () => reject(new Error('网络请求失败'))
      // An abort rejects like a lost connection; once the promise has been resolved, it changes
      // nothing.
      signal.addEventListener('abort', fail)
      const end = () => (tell('message_end'), resolve())
      asked.push({ question, tell, end, cut: resolve, fail })
    }),
}))
vi.mock('@/utils/api/assistant', () => ({
  queryContent: ({ page }: { page: number }) =>
    stored.isAway
      ? Promise.reject(new Error('加载失败'))
      : Promise.resolve({ data: { records: stored.pages[page - 1] ?? [] } }),
  updateReadStatus: read,
  getIncompleteMessage: unfinished,
}))

const scope = effectScope()
/**
 * Without pages the stored history is emptied as well. The scope lets the composables register
 * their watchers and clean-up outside a component, and the wait lets the first page of history
 * arrive.
 */
async function open(pages: AiMessage[][] = []) {
  stored.pages = pages
  const chat = scope.run(() =>
    useConversation({ id: '1', roleId: '1', conversationType: 0, unreadCount: 0 }),
  )!
  await pass()
  return { ...chat, texts: () => chat.rows.value.map(({ content }) => content) }
}
const pass = (time = 0) => vi.advanceTimersByTimeAsync(time)
const last = () => asked.at(-1)!

beforeEach(() => {
  vi.useFakeTimers()
  asked.length = 0
  forgetUnsent('questions')
  unfinished.mockReset()
})
afterEach(() => void vi.useRealTimers())

test('a new question completes the answer that is being typed, and late events reach nobody else', async () => {
  const chat = await open()
  void chat.ask('甲')
  const first = last()
  first.tell('message', '一二三四五六')
  await pass(70)
  // The first letter shows at once and the second after 70 ms, so four are still to be typed when
  // the next question comes.
  expect(chat.texts()).toEqual(['甲', '一二'])
  void chat.ask('乙')
  await pass()
  first.tell('message', '七')
  last().tell('message', '八')
  await pass(500)
  expect(chat.texts()).toEqual(['甲', '一二三四五六', '乙', '八'])
})

test('a stopped answer keeps what was typed', async () => {
  const chat = await open()
  void chat.ask('甲')
  last().tell('message', '一二三')
  chat.stop()
  await pass(500)
  // The two letters that were waiting are dropped, however much time passes.
  expect(chat.texts()).toEqual(['甲', '一'])
  expect(chat.isAsking.value).toBe(false)
})

test('a question that reached nobody is sent again with its photos', async () => {
  const chat = await open()
  void chat.ask('甲', ['a.jpg'])
  last().fail()
  await pass()
  const unsent = [{ content: '甲', imgList: ['a.jpg'], failed: '消息发送失败' }]
  expect(chat.rows.value).toMatchObject(unsent)
  const back = await open([[message(2), message(1)]])
  expect(back.rows.value.slice(2)).toMatchObject(unsent)
  void back.retry(back.rows.value[2]!)
  expect(last().question).toMatchObject({ query: '甲', imgUrls: ['a.jpg'] })
  expect(back.texts()).toEqual(['1', '2', '甲', ''])
  last().tell('message', '乙')
  // The first piece of the answer shows that the question has arrived, so a page opened now has
  // nothing left to send again.
  expect((await open()).texts()).toEqual([])
})

test('a question that has arrived though the app was closed stands once', async () => {
  void (await open([[{ ...message(1), content: '甲' }]])).ask('甲')
  // The stored message with id 1 was there before the question, so the same words don't count as
  // its arrival. In the next line id 3 is newer and takes its place.
  expect((await open([[{ ...message(1), content: '甲' }]])).texts()).toEqual(['甲', '甲'])
  expect((await open([[{ ...message(3), content: '甲' }, message(2)]])).texts()).toEqual(['2', '甲'])
})

test('a question that is on its way when its page is opened again has not failed, and its answer comes', async () => {
  const [first, second] = [await open(), await open()]
  void first.ask('甲')
  void second.ask('乙')
  const back = await open()
  expect(back.rows.value).toMatchObject([{ content: '甲' }, { content: '乙' }])
  expect(back.rows.value.map(({ failed }) => failed)).toEqual([undefined, undefined])
  asked[1]!.fail()
  // This is what the refresh finds once the first event of 甲 shows that it got through.
  stored.pages = [
    [
      { id: 100, type: 'REPLY', content: '丙' },
      { ...message(99), content: '甲' },
    ],
  ]
  asked[0]!.tell('message', '丙')
  await pass(100)
  // The refresh takes out the waiting row of 甲 and appends the stored question and answer, so they
  // now stand behind 乙, which failed and stays.
  expect(back.rows.value).toMatchObject([
    { content: '乙', failed: '消息发送失败' },
    { content: '甲' },
    { content: '丙' },
  ])
})

test('a question that was asked before, too, and that nobody got, stays after a start in a dead spot', async () => {
  stored.isAway = true
  void (await open()).ask('甲')
  last().fail()
  await pass()
  stored.isAway = false
  // As the history could not be read, the page didn't know the latest stored message when 甲 was
  // asked. An equal text in the history therefore can't be taken for it.
  expect((await open([[{ ...message(1), content: '甲' }]])).texts()).toEqual(['甲', '甲'])
})

test.each(['fail', 'cut'] as const)('a lost answer is asked for until it is complete: %s', async (breaks) => {
  const chat = await open()
  void chat.ask('甲')
  last().tell('message', '一二')
  unfinished.mockResolvedValue({ data: { id: 100, type: 'REPLY', content: '一二三', contentStatus: 0 } })
  last()[breaks]()
  await pass(3500)
  // The waits double from one second: requests go out at 0, 1 and 3 seconds, and the next would
  // follow at 7.
  expect(unfinished).toHaveBeenCalledTimes(3)
  await pass(600_000)
  unfinished.mockClear()
  await pass(60_000)
  // By now the wait has reached its limit of 5 seconds, which makes 12 requests a minute.
  expect(unfinished).toHaveBeenCalledTimes(12)
  expect(chat.rows.value[1]).toMatchObject({ content: '一二三', lost: true })
  // An answer is reported as read when it is complete, not while `contentStatus` is 0.
  expect(read).not.toHaveBeenCalled()
  unfinished.mockResolvedValue({ data: { id: 100, type: 'REPLY', content: '一二三四', contentStatus: 1 } })
  await pass(5000)
  unfinished.mockClear()
  await pass(60_000)
  expect(unfinished).not.toHaveBeenCalled()
  expect(chat.rows.value[1]).toMatchObject({ content: '一二三四', lost: false })
  expect(read).toHaveBeenCalledExactlyOnceWith([100])
})

/**
 * Odd ids are questions and even ones answers, each with its id as text. `range` counts down and
 * includes both ends, since the pages hold the newest first.
 */
const message = (id: number): AiMessage => ({ id, type: id % 2 ? 'QUERY' : 'REPLY', content: String(id) })
const range = (from: number, to: number) =>
  Array.from({ length: from - to + 1 }, (_, index) => message(from - index))

test('an answer that could not be written again comes back, in its place, and keeps its push and its rating', async () => {
  const chat = await open([range(4, 1)])
  chat.setPush(chat.rows.value[1]!, 46)
  void chat.regenerate({ ...chat.rows.value[1]!, messageStatus: 1 })
  expect(chat.rows.value[1]).toMatchObject({ schTaskId: 46, messageStatus: 1 })
  expect(last().question).toMatchObject({ messageId: 2, query: '' })
  // The answer is emptied in its own row while it is written again, so what follows it doesn't
  // move.
  expect(chat.texts()).toEqual(['1', '', '3', '4'])
  last().fail()
  await pass()
  expect(chat.texts()).toEqual(['1', '2', '3', '4'])
})

test('older messages come once, also when new ones have moved the pages', async () => {
  const chat = await open([range(24, 15)])
  void chat.ask('甲')
  last().tell('message', '乙')
  last().end()
  await pass(500)
  const said: AiMessage[] = [
    { id: 100, type: 'REPLY', content: '乙' },
    { id: 99, type: 'QUERY', content: '甲' },
  ]
  const all = [...said, ...range(24, 1)]
  // The two new messages push the others on: page 2 now begins with 16 and 15, which are shown
  // already, so it adds 14 to 7, and page 3 adds 6 to 1.
  stored.pages = [all.slice(0, 10), all.slice(10, 20), all.slice(20, 30)]
  await chat.history.more()
  await chat.history.more()
  expect(chat.texts()).toEqual([
    ...range(24, 1)
      .reverse()
      .map(({ content }) => content),
    '甲',
    '乙',
  ])
})

test('history that comes late stands once, before what was asked meanwhile, and its last answer goes on', async () => {
  stored.isAway = true
  const chat = await open()
  stored.isAway = false
  void chat.ask('甲')
  last().tell('message', '乙')
  last().end()
  await pass(500)
  stored.pages = [
    [{ id: 100, type: 'REPLY', content: '乙' }, { id: 99, type: 'QUERY', content: '甲' }, ...range(4, 3)],
  ]
  // Marks answer 4 as still being written, so it is followed and becomes "4.".
  stored.pages[0]![2]!.contentStatus = 0
  unfinished.mockResolvedValue({ data: { id: 4, type: 'REPLY', content: '4.', contentStatus: 1 } })
  await chat.history.more()
  await pass(100)
  // The row of 甲 has no id, so `olderIn` recognises 100 alone and skips the message after it too;
  // otherwise 甲 would stand twice.
  expect(chat.texts()).toEqual(['3', '4.', '甲', '乙'])
})
