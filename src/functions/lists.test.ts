import { expect, test } from 'vitest'
import { laidOver } from './lists'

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
])('who changed %s, changes only that', (_what, mine, now, saved) => {
  expect(laidOver(mine, before, now, ({ id }) => id)).toEqual(saved)
})

test('ticks stand for themselves', () => {
  expect(laidOver(['a', 'c'], ['a', 'b'], ['a', 'b', 'd'])).toEqual(['a', 'd', 'c'])
})
