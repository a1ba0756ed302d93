/*
 * Checks the order of idsOf and what a tap does to the ticks, on a tree of three levels where each
 * id tells its place.
 */
import { expect, test } from 'vitest'
import { idsOf, toggled, type TreeNode } from './ticks'

const node = (id: string, ...children: TreeNode[]): TreeNode => ({ id, title: id, children })
const tree = [node('a', node('a1', node('a1x'), node('a1y')), node('a2')), node('b', node('b1'))]

test('a node comes before those below it', () => {
  expect(idsOf(tree)).toEqual(['a', 'a1', 'a1x', 'a1y', 'a2', 'b', 'b1'])
})

test.each([
  ['ticking brings along what stands above', [], 'a1x', ['a', 'a1', 'a1x']],
  ['ticking a group leaves what is below as it is', ['b'], 'a', ['b', 'a']],
  ['unticking takes all below with it', ['a', 'a1', 'a1x', 'a2', 'b'], 'a1', ['a', 'a2', 'b']],
  ['unticking the last one below leaves the group', ['b', 'b1'], 'b1', ['b']],
  ['a grant that the tree no longer shows stays', ['old', 'b'], 'b', ['old']],
])('%s', (_case, before, tapped, after) => {
  // The order counts too: earlier ticks keep their places and new ones follow from the top down,
  // so 'a1x' on an empty list gives a, a1, a1x.
  expect(toggled(tree, before, tapped)).toEqual(after)
})
