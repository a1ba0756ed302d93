import type { Choice } from '@/components/list/Tree/choices'
import { treeOf, type TreeNode } from '@/components/list/Tree/tree'
import { workType, type WorkTypeNode } from '@/utils/api/recruit'

export type WorkType = Pick<WorkTypeNode, 'id' | 'name'>
export type WorkTypes = TreeNode<WorkTypeNode>[]

/** All groups, with their sub-groups and the work types of these. */
export const loadWorkTypes = async (): Promise<WorkTypes> =>
  treeOf((await workType()).data ?? [], ({ id, name, children }) => ({
    id: String(id),
    title: name,
    children,
  }))

/** How many work types a job or a profile can have. */
export const most = 5

/**
 * The choice among groups, sub-groups and work types. A whole sub-group stands for all it holds: a tap within it
 * chooses that work type alone, and a whole one doesn't go together with single ones.
 */
export function workTypeChoice(groups: readonly TreeNode[]): Choice {
  const wholes = new Set(groups.flatMap(({ children = [] }) => children.map(({ id }) => id)))
  return (chosen, path) => {
    const [, whole, single] = path.map(({ id }) => id)
    const id = single ?? whole ?? ''
    if (single && whole && chosen.includes(whole)) return [single]
    if (chosen.includes(id)) return chosen.filter((other) => other !== id)
    const rest = single || chosen.every((other) => wholes.has(other)) ? chosen : []
    return rest.length < most ? [...rest, id] : chosen
  }
}
