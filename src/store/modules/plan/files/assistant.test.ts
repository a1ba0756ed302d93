import { expect, test, vi } from 'vitest'
import { state } from '../state'
import { held, planServer } from '../testServer'
import { deleteMessage, fetchMessageList, setMessageParams } from './assistant'

const listFor = (title: string, page = '1', size = '40') =>
  `ai/project/conversation/my-list?${new URLSearchParams({ page, size, title, conversationId: '' })}`

test('a search that comes while the list loads counts', async () => {
  const all = held({ records: [{ id: 1 }, { id: 2 }], total: 2 })
  const calls = planServer({
    [listFor('')]: () => all.answer,
    [listFor('塔吊')]: () => ({ records: [{ id: 2 }], total: 1 }),
  })
  const loading = fetchMessageList()
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  setMessageParams({ title: '塔吊' })
  const search = fetchMessageList()
  all.release()
  await Promise.all([loading, search])
  expect(state.messageList.map(({ id }) => id)).toEqual([2])
})

test('after a deletion no conversation is missing, and whoever comes back has as many as before', async () => {
  let all = Array.from({ length: 100 }, (_, place) => ({ id: place + 1 }))
  const page = (number: number, size: number) => () => ({
    records: all.slice((number - 1) * size, number * size),
    total: all.length,
  })
  planServer({
    [listFor('')]: page(1, 40),
    [listFor('', '2')]: page(2, 40),
    [listFor('', '1', '80')]: page(1, 80),
  })
  const ids = () => state.messageList.map(({ id }) => id)
  await fetchMessageList()
  all = all.filter(({ id }) => id !== 7)
  deleteMessage(7)
  await fetchMessageList(true)
  await fetchMessageList(true)
  expect(ids()).toEqual(all.slice(0, 80).map(({ id }) => id))
  await fetchMessageList()
  expect(ids()).toHaveLength(80)
})
