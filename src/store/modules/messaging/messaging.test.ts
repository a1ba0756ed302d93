/*
 * Checks paging, replacement and order in the stores against a mocked service. The mock is
 * provided once for the whole file, while its behaviour and Pinia are renewed before each test, so
 * a store has to be fetched inside the test.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { useContactStore, useConversationStore, useMessageStore } from '.'
import { provideService } from './service'

const ask = vi.fn()
provideService(ask)
beforeEach(() => {
  setActivePinia(createPinia())
  ask.mockReset()
})

const many = (from: number, count: number) =>
  Array.from({ length: count }, (_, at) => ({ clientMsgID: `${from + at}`, contentType: 101 }))

test('conversations come by slices', async () => {
  const store = useConversationStore()
  // The ids follow from the offset, so they show which slice was asked for: the second call starts
  // at 10 and ends with 19.
  ask.mockImplementation(async (_call, { offset, count }) => many(offset, count))
  await store.getConversationList()
  await store.getConversationList(false)
  expect(store.conversationList.map(({ clientMsgID }) => clientMsgID).at(-1)).toBe('19')
  await store.getConversationList()
  expect(store.conversationList).toHaveLength(10)
})

test('a second application takes the place of the first', () => {
  const store = useContactStore()
  for (const [fromUserID, reqMsg] of [
    ['a', '你好'],
    ['b', '在吗'],
    ['a', '我是甲'],
  ])
    store.push('recvFriendApplications', { fromUserID, reqMsg })
  // The first record of `a` is gone and its second stands after `b`.
  expect(store.recvFriendApplications.map(({ reqMsg }) => reqMsg)).toEqual(['在吗', '我是甲'])
})

test('older messages go above, and a short page is the last', async () => {
  const store = useMessageStore()
  ask.mockResolvedValueOnce({ messageList: many(20, 20), lastMinSeq: 7 })
  await store.getHistoryMesageList({})
  expect(store.hasMoreMessage).toBe(true)
  ask.mockResolvedValueOnce({ messageList: many(1, 19) })
  // The `lastMinSeq` makes this a later page: ids 1 to 19 go before 20 to 39.
  await store.getHistoryMesageList({ lastMinSeq: 7 })
  expect(store).toMatchObject({ hasMoreMessage: false })
  expect(store.historyMessageList.map(({ clientMsgID }) => Number(clientMsgID))).toEqual(
    Array.from({ length: 39 }, (_, at) => at + 1),
  )
})
