/*
 * Puts the three tap rules through a table, on one small tree of seven nodes. A row holds the
 * rule, the ids chosen before, the tapped id and the ids expected after, in order. The tapped id
 * is first turned into its path, since a rule is given a path and not an id.
 */
import { expect, test } from 'vitest'
import { one, several, withAbove } from './choices'
import { idsOf, rowsOf, type TreeNode } from './tree'

const node = (id: string, ...children: TreeNode[]): TreeNode => ({ id, title: id, children })
const tree = [node('a', node('a1', node('a1x'), node('a1y')), node('a2')), node('b', node('b1'))]
/**
 * With every node unfolded each has a row, so 'a1x' yields the path a, a1, a1x. An id outside the
 * tree yields an empty path.
 */
const pathTo = (id: string) =>
  rowsOf(tree, { isOpen: () => true }).find(({ node }) => node.id === id)?.path ?? []

test('a node comes before those below it', () => {
  expect(idsOf(tree)).toEqual(['a', 'a1', 'a1x', 'a1y', 'a2', 'b', 'b1'])
})

test.each([
  ['one takes the place of another', one, ['a2'], 'b1', ['b1']],
  ['several add up', several, ['a2'], 'b1', ['a2', 'b1']],
  ['a second tap takes one of several back', several, ['a2', 'b1'], 'a2', ['b1']],
  ['ticking brings along what stands above', withAbove, [], 'a1x', ['a', 'a1', 'a1x']],
  ['ticking a group ticks all below it', withAbove, ['a'], 'a1', ['a', 'a1', 'a1x', 'a1y']],
  ['unticking takes all below with it', withAbove, ['a', 'a1', 'a1x', 'a2', 'b'], 'a1', ['a', 'a2', 'b']],
  ['unticking the last one below leaves the group', withAbove, ['b', 'b1'], 'b1', ['b']],
  ['a grant that the tree no longer shows stays', withAbove, ['old', 'b'], 'b', ['old']],
])('%s', (_case, choose, before, tapped, after) => {
  expect(choose(before, pathTo(tapped))).toEqual(after)
})
