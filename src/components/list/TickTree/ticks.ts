export interface TreeNode {
  id: string
  title: string
  children?: readonly TreeNode[]
}

/** The ids of all nodes, each before those below it. */
export const idsOf = (nodes: readonly TreeNode[]): string[] =>
  nodes.flatMap(({ id, children }) => [id, ...idsOf(children ?? [])])

/** The nodes from the top down to one. */
function pathTo(id: string, nodes: readonly TreeNode[]): TreeNode[] {
  for (const node of nodes) {
    if (node.id === id) return [node]
    const below = pathTo(id, node.children ?? [])
    if (below.length) return [node, ...below]
  }
  return []
}

/**
 * The ticks after a tap on a node. Nothing is reached but through what stands above it, so a tick brings those along,
 * and what loses its tick takes all below with it. What stands below a new tick stays as it is.
 */
export function toggled(nodes: readonly TreeNode[], ticked: readonly string[], id: string): string[] {
  const path = pathTo(id, nodes)
  if (!ticked.includes(id)) return [...new Set([...ticked, ...path.map((node) => node.id)])]
  const gone = new Set(idsOf(path.slice(-1)))
  return ticked.filter((one) => !gone.has(one))
}
