/*
 * Checks that what a card asks for, what it can be narrowed to and what it counts agree, on faked
 * statistics with mixed kinds of numbers.
 */
import { expect, test, vi } from 'vitest'
import { loginTurn } from '@/session'
import { getTodoStats, statesAsked, statesIn, todoCounts } from './states'

vi.mock('@/utils/api/alarms', () => ({
  reqTodoStats: async () => ({
    data: [
      { STA: 'PENDING', count_num: '3' },
      { STA: 'REJECT', count_num: 4 },
      { STA: 'NEW', count_num: 2 },
      { STA: 'PASS' },
    ],
  }),
}))

test.each([
  ['', '', []],
  ['', 'REJECT', ['REJECT']],
  ['PENDING', '', ['PENDING', 'REJECT']],
  ['PASS', '', ['PASS', 'CLOSE']],
  ['PROCESSED', '', ['PROCESSED']],
])('the card "%s" narrowed to "%s" asks for %j', (card, state, asked) => {
  expect(statesAsked(card, state)).toEqual(asked)
  // Whatever can be chosen belongs to the card.
  const own = statesAsked(card, '')
  // A card without states of its own limits nothing, so there each value is only compared with
  // itself.
  for (const { value } of statesIn(card)) expect(own.length ? own : [value]).toContain(value)
})

test('a card counts what it opens, and the first one also what nobody knows, until the login ends', async () => {
  await getTodoStats()
  // 3 + 4 + 2 = 9 includes NEW, which no other card lists; PENDING adds 3 + 4 = 7; PASS came
  // without a number and counts 0.
  expect(todoCounts.value).toMatchObject({ '': 9, PENDING: 7, PASS: 0 })
  loginTurn.emit('loginEnd')
  expect(todoCounts.value).toBeUndefined()
})
