/*
 * Checks which rows a tree yields for given search words and folding, and how records are turned
 * into nodes. Rows are compared by key, the ids from the top joined by slashes, because 木工班 stands
 * in two branches with the same id.
 */
import { expect, test } from 'vitest'
import { rowsOf, treeOf, type TreeNode, type TreeView } from './tree'

const node = (id: string, ...children: TreeNode[]): TreeNode => ({ id, title: id, children })
const tree = [
  node('公司', node('工程部', node('钢筋班'), node('木工班')), node('财务部')),
  node('分公司', node('木工班')),
]
/**
 * Unless a test passes its own `isOpen`, a node is unfolded only where the search found something
 * below it. Without words nothing leads on, so only the top rows remain.
 */
const shown = (view: Partial<TreeView<unknown>>) =>
  rowsOf(tree, { isOpen: (_key, _node, leads) => leads, ...view }).map(({ key }) => key)

test.each([
  ['nothing is unfolded by itself', '', ['/公司', '/分公司']],
  [
    'a found node keeps what stands above it, in each branch',
    '木工',
    ['/公司', '/公司/工程部', '/公司/工程部/木工班', '/分公司', '/分公司/木工班'],
  ],
  ['what a found node holds stays folded', '工程', ['/公司', '/公司/工程部']],
  ['nothing fits', '(', []],
])('%s', (_case, words, keys) => {
  expect(shown({ words })).toEqual(keys)
})

test('a found node can be unfolded', () => {
  expect(shown({ words: '工程', isOpen: () => true })).toEqual([
    '/公司',
    '/公司/工程部',
    '/公司/工程部/钢筋班',
    '/公司/工程部/木工班',
  ])
})

test('the records of a server become nodes, whose ids may be their path', () => {
  interface Area {
    code: number
    name: string
    list?: Area[] | null
  }
  const areas: Area[] = [{ code: 1, name: '省', list: [{ code: 11, name: '市', list: null }] }]
  // `above` holds nodes that are already made, so code 11 below id '1' becomes '1,11'. A null list
  // counts as known to be empty.
  const nodes = treeOf(areas, ({ code, name, list }, above) => ({
    id: [...above.map(({ id }) => id), code].join(),
    title: name,
    children: list,
  }))
  expect(nodes).toMatchObject([{ id: '1', title: '省', children: [{ id: '1,11', title: '市' }] }])
  expect(nodes[0]?.children?.[0]?.record).toBe(areas[0]?.list?.[0])
})
