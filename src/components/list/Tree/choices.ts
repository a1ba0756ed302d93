import { idsOf, type TreePath } from './tree'

/** What is chosen after a tap on a node, which comes last in its path. */
export type Choice = (chosen: readonly string[], path: TreePath) => readonly string[]

export const one: Choice = (_chosen, path) => path.slice(-1).map(({ id }) => id)

export const several: Choice = (chosen, path) => {
  const [id = ''] = one([], path)
  return chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id]
}

/** Choices add up, and are taken back elsewhere. */
export const adding: Choice = (chosen, path) => [...new Set([...chosen, ...one([], path)])]

/**
 * Nothing is reached but through what stands above it, so a tick brings those along. It holds for all below the node, and
 * so does its loss.
 */
export const withAbove: Choice = (chosen, path) => {
  const node = path.slice(-1)
  const below = idsOf(node)
  if (!chosen.includes(node[0]?.id ?? ''))
    return [...new Set([...chosen, ...path.map(({ id }) => id), ...below])]
  return chosen.filter((id) => !below.includes(id))
}
