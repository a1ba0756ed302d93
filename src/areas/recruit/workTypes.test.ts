/*
 * Runs the choice rules on a made-up tree, without any component. Each case gives the ids chosen
 * before, the id tapped and the ids expected after, in order, as texts split at spaces.
 */
import { expect, test } from 'vitest'
import { rowsOf, type TreeNode } from '@/components/list/Tree/tree'
import { workTypeChoice } from './workTypes'

const node = (id: string, children: TreeNode[] = []): TreeNode => ({ id, title: id, children })
/**
 * Six sub-groups, A to F, with two work types each: one sub-group more than the limit of five, so
 * that the limit can be reached with whole ones, too.
 */
const groups = 'ABCDEF'
  .split('')
  .map((name) => node(`group${name}`, [node(name, [node(`${name}1`), node(`${name}2`)])]))
const choose = workTypeChoice(groups)
/**
 * The choice needs the path from the group down to the tapped node, and `rowsOf` lists a deep node
 * only when all above it are open.
 */
const tap = (chosen: readonly string[], id: string) =>
  choose(chosen, rowsOf(groups, { isOpen: () => true }).find(({ node }) => node.id === id)!.path)

// With "A1 B1" chosen, a tap on C finds single ones, drops them and leaves C. With "A B" chosen, a
// tap on B2 finds its own sub-group B chosen and returns B2 alone, so A goes as well.
test.each([
  ['a sixth work type changes nothing', 'A1 A2 B1 B2 C1', 'C2', 'A1 A2 B1 B2 C1'],
  ['a second tap makes room again', 'A1 A2 B1 B2 C1', 'B1', 'A1 A2 B2 C1'],
  ['a whole sub-group takes the place of single ones', 'A1 B1', 'C', 'C'],
  ['whole sub-groups add up', 'A B', 'C', 'A B C'],
  ['a sixth whole one changes nothing', 'A B C D E', 'F', 'A B C D E'],
  ['a whole one is taken back', 'A B', 'A', 'B'],
  ['a work type of a whole sub-group stands alone', 'A B', 'B2', 'B2'],
  ['a work type of another sub-group joins a whole one', 'A', 'B1', 'A B1'],
])('%s', (_case, before, tapped, after) => {
  expect(tap(before.split(' '), tapped)).toEqual(after.split(' '))
})
