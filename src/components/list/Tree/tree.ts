/** A node, as a tree shows it. Ids are texts; `record` is what the node stands for. */
export interface TreeNode<R = unknown> {
  id: string
  title: string
  /** None where nobody knows yet: then they are loaded, if the tree can do that. */
  children?: readonly TreeNode<R>[]
  record?: R
}

/** The nodes from the top down to one, which comes last. */
export type TreePath<R = unknown> = readonly TreeNode<R>[]

type Read<R> = (
  record: R,
  above: TreePath<R>,
) => Omit<TreeNode<R>, 'children'> & { children?: readonly R[] | null }

/** Makes nodes of a server's records. `read` names the parts of a record, and its children if they came along. */
export function treeOf<R>(records: readonly R[], read: Read<R>, above: TreePath<R> = []): TreeNode<R>[] {
  return records.map((record) => {
    const parts = read(record, above)
    const node: TreeNode<R> = { record, ...parts, children: undefined }
    if ('children' in parts) node.children = treeOf(parts.children ?? [], read, [...above, node])
    return node
  })
}

/** The ids of all nodes, each before those below it. */
export const idsOf = (nodes: readonly TreeNode[]): string[] =>
  nodes.flatMap(({ id, children }) => [id, ...idsOf(children ?? [])])

/** The first node with an id. */
export function nodeIn<R>(nodes: readonly TreeNode<R>[], id: string): TreeNode<R> | undefined {
  for (const node of nodes) {
    const found = node.id === id ? node : nodeIn(node.children ?? [], id)
    if (found) return found
  }
}

export interface TreeRow<R = unknown> {
  /** Tells a node from its like in another branch. */
  key: string
  node: TreeNode<R>
  path: TreePath<R>
  open: boolean
  /** Something is below it, as far as anyone knows. */
  parent: boolean
}

export interface TreeView<R> {
  /** Whether a node is unfolded. `leads`: the search found something below it. */
  isOpen: (key: string, node: TreeNode<R>, leads: boolean) => boolean
  /** Only nodes with these words in their title are shown, with those above them and what they hold. */
  words?: string
  /** None while nobody knows. */
  childrenOf?: (node: TreeNode<R>) => readonly TreeNode<R>[] | undefined
}

/** What a tree shows, from the top down. */
export function rowsOf<R>(nodes: readonly TreeNode<R>[], view: TreeView<R>): TreeRow<R>[] {
  const { isOpen, words = '', childrenOf = ({ children = [] }) => children } = view
  const rows: TreeRow<R>[] = []
  const found = ({ title }: TreeNode<R>) => title.includes(words)
  const leadsOn = (node: TreeNode<R>): boolean =>
    (childrenOf(node) ?? []).some((child) => found(child) || leadsOn(child))

  function add(siblings: readonly TreeNode<R>[], above: TreePath<R>, prefix: string, all: boolean) {
    for (const node of siblings) {
      const leads = !all && leadsOn(node)
      if (!all && !leads && !found(node)) continue
      const key = `${prefix}/${node.id}`
      const path = [...above, node]
      const children = childrenOf(node)
      const open = isOpen(key, node, leads)
      rows.push({ key, node, path, open, parent: !children || children.length > 0 })
      if (open && children) add(children, path, key, !leads)
    }
  }

  add(nodes, [], '', !words)
  return rows
}
