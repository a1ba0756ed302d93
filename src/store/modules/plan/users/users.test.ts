/*
 * Runs the lookup of people and the wait for the signed-in person against a played server that
 * records its calls. The first test drives a stopped clock, since batching and freshness both hang
 * on time, and counts requests and announcements. The second holds back the person's record while
 * columns are asked for, then asks again with nobody signed in.
 */
import { expect, test, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { getColumns } from '../plans/load'
import { columns, state, users } from '../state'
import { held, planServer } from '../testServer'
import { userActive } from '../topics'
import { getUserBasic } from './basics'

const idsOf = ({ userId }: Record<string, unknown>) => userId as number[]

test('people who are asked for together come in few requests, and again from the cache for a while', async () => {
  vi.useFakeTimers()
  const calls = planServer({
    'users/basic': (data) =>
      idsOf(data)
        .filter((id) => id !== 40)
        .map((id) => ({ userId: id, nickname: `no. ${id}` })),
  })
  const heard: number[] = []
  const stop = userActive.on(({ data }) => heard.push(data.userId))
  const everybody = Array.from({ length: 40 }, (_, at) => at + 1)
  const ask = async () => {
    const asked = everybody.map((userId) => getUserBasic({ userId }))
    // The lookup sends only after a timer has fired, so awaiting the promises before moving the
    // clock would hang.
    await vi.advanceTimersByTimeAsync(10)
    await Promise.all(asked)
  }
  await ask()
  expect(calls.map(([, data]) => idsOf(data).length)).toEqual([30, 10])
  // Somebody whom the server doesn't know is not asked for again at once.
  expect(users.get(40)).toMatchObject({ email: '' })
  await ask()
  // No third request: each id is announced once from the answer and once from the cache, 40
  // included.
  expect([calls.length, heard]).toEqual([2, [...everybody, ...everybody]])
  // Records stay fresh for 30 seconds; at 31 all 40 go out again, in two more requests.
  await vi.advanceTimersByTimeAsync(31_000)
  await ask()
  expect(calls).toHaveLength(4)
  stop()
  vi.useRealTimers()
})

test('a page that opens with the app waits until the server has told who is signed in', async () => {
  const user = held({ id: 7, name: 'Ann', userimg: '', email: '', token: 'plan token' })
  planServer({ 'users/info': () => user.answer, 'plan/column/list': () => [{ id: 3, planId: 5, name: 'a' }] })
  state.userId = 0
  const asked = getColumns(5)
  user.release()
  expect(await asked).toHaveLength(1)
  // The answer above has set the id to 7.
  state.userId = 0
  storage.set('tocken', '')
  await expect(getColumns(5)).rejects.toThrow()
  expect(columns.list.value).toEqual([])
})
