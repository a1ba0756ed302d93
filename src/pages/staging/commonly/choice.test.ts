/*
 * Checks that moving entries between the shortcuts and the menu keeps both sides in step and in
 * order.
 */
import { expect, test } from 'vitest'
import { choiceOf, exchanged, withEntry, withoutEntry, type Choice } from './choice'

const entry = (id: string, parentId: string) => ({ id, parentId, text: id, path: '', images: '' })
const [a1, a2, a3, b1] = [entry('a1', 'a'), entry('a2', 'a'), entry('a3', 'a'), entry('b1', 'b')]
const menu = [
  { id: 'a', text: 'A', children: [a1, a2, a3] },
  { id: 'b', text: 'B', children: [b1] },
]
/**
 * Flattens a choice to ids: first the shortcuts, then one text for each menu group, which is empty
 * when the group has nothing left.
 */
const names = ({ chosen, offered }: Choice) => [
  chosen.map(({ id }) => id).join(' '),
  ...offered.map(({ children }) => children.map(({ id }) => id).join(' ')),
]

test('an entry is either chosen or offered, and goes to the end of where it moves', () => {
  // What was taken from the person is neither.
  const start = choiceOf([b1, entry('gone', 'a'), a1], menu)
  expect(names(start)).toEqual(['b1 a1', 'a2 a3', ''])
  expect(names(withEntry(start, a2))).toEqual(['b1 a1 a2', 'a3', ''])
  // a1 was first in its group and comes back last: its old position isn't remembered.
  expect(names(withoutEntry(start, a1))).toEqual(['b1', 'a2 a3 a1', ''])
})

test('two shortcuts change places and the ones between them stay', () => {
  expect(names(exchanged(choiceOf([a1, a2, a3, b1], menu), 0, 3))[0]).toBe('b1 a2 a3 a1')
})
