import { expect, test, vi } from 'vitest'
import { state } from '../state'
import { held, planServer } from '../testServer'
import { fetchMessageList, setMessageParams } from './assistant'

const listFor = (title: string) =>
  `ai/project/conversation/my-list?${new URLSearchParams({ page: '1', size: '40', title, conversationId: '' })}`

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
