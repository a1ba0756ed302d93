import { expect, test } from 'vitest'
import { laidOver, overLatest } from './lists'

const before = [
  { id: 1, number: 5, price: 10 },
  { id: 2, number: 1, price: 3 },
]
const [cement, rope] = before as [(typeof before)[0], (typeof before)[0]]
const new3 = { id: 3, number: 7, price: 1 }

test.each([
  ['nothing', before, [cement], [cement]],
  [
    'a number, where a colleague changed the price',
    [{ ...cement, number: 6 }, rope],
    [{ ...cement, price: 11 }, rope],
    [{ id: 1, number: 6, price: 11 }, rope],
  ],
  [
    'a row more, and a colleague another one',
    [...before, new3],
    [...before, { ...new3, id: 4 }],
    [...before, { ...new3, id: 4 }, new3],
  ],
  ['a row out, while a colleague changed it', [cement], [cement, { ...rope, number: 9 }], [cement]],
  [
    'a number of a row that a colleague took out',
    [cement, { ...rope, number: 2 }],
    [cement],
    [cement, { ...rope, number: 2 }],
  ],
  ['a second one of the same', [cement, cement, rope], before, [cement, rope, cement]],
  [
    'a row more, and a colleague another number of the same',
    [...before, new3],
    [...before, { ...new3, number: 2 }],
    [...before, { ...new3, number: 2 }, new3],
  ],
  [
    'a row more, which has arrived already',
    [...before, new3],
    [...before, { ...new3, row: 9 }],
    [...before, { ...new3, row: 9 }],
  ],
])('who changed %s, changes only that', (_what, mine, now, saved) => {
  expect(laidOver(mine, before, now, ({ id }) => id)).toEqual(saved)
})

test('ticks stand for themselves', () => {
  expect(laidOver(['a', 'c'], ['a', 'b'], ['a', 'b', 'd'])).toEqual(['a', 'd', 'c'])
})

const rows = (numbers: number[]) => numbers.map((number) => ({ id: 3, number }))

test.each([
  ['is written over', [200], [300, 200], [250], [300, 250]],
  ['is taken back', [200], [300, 200], [], [300]],
  ['is sent again when it was lost, too', [200], [300], [250], [300, 250]],
])('what was sent without a reply %s', async (_what, first, then, next, saved) => {
  let now = rows([])
  const toSend = overLatest(
    () => Promise.resolve(now),
    (mine, before, present) => laidOver(mine, before, present, ({ id }) => id),
  )
  await toSend(rows(first), [])
  now = rows(then)
  expect(await toSend(rows(next), [])).toEqual(rows(saved))
})
