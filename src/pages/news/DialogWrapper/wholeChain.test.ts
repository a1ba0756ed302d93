/*
 * Checks that loading a word chain pages back through its messages until one with the joined
 * chain's uuid turns up.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { usePlanStore, type DialogMessage } from '@/store/modules/plan'
import { planServer } from '@/store/modules/plan/testServer'
import { loadChain } from './wholeChain'

const chain = (id: number, uuid: string, prevId: number) =>
  ({
    id,
    dialogId: 1,
    userId: 8,
    type: 'word-chain',
    msg: { uuid, list: [] },
    prevId,
  }) satisfies DialogMessage

test('whoever joins an old message of a chain gets the latest ones, behind whatever chains came later', async () => {
  setActivePinia(createPinia())
  // Each request shifts one page off. The first holds just "later", whose prevId 60 is still not
  // below the joined id 10, so a second request asks with 60 and finds "meals".
  const pages = [[chain(70, 'later', 60)], [chain(50, 'meals', 10), chain(60, 'later', 50)]]
  const calls = planServer({ 'dialog/msg/list': () => ({ list: pages.shift() }) })
  await loadChain(chain(10, 'meals', 0))
  expect(calls.map(([, { msgType, prevId }]) => [msgType, prevId])).toEqual([
    ['word-chain', undefined],
    ['word-chain', 60],
  ])
  expect(usePlanStore().messageById(50)).toMatchObject({ msg: { uuid: 'meals' } })
})
