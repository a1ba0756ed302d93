import type { TreeSource } from '@/components/list/Tree/index.vue'
import type { TreeNode, TreePath } from '@/components/list/Tree/tree'
import { openOverlay } from '@/platform/overlay'
import TreePicker from './index.vue'

export interface TreeChoice<R = unknown> {
  title: string
  /** The whole tree, or `load`: the top for an empty path, and what is below a node. */
  nodes?: TreeSource<R>
  load?: (path: TreePath<R>) => Promise<readonly TreeNode<R>[]>
  chosen?: readonly TreeNode<R>[]
  multiple?: boolean
  /** Offers to search what the tree has. */
  search?: boolean
  /** Searches beyond that: what it answers stands in place of the tree. */
  find?: (words: string) => Promise<readonly TreeNode<R>[]>
  unfolded?: boolean
  /** Whether a node can be chosen. */
  can?: (path: TreePath<R>) => boolean
  /** What a choice is called: its node's title, unless told otherwise. */
  name?: (path: TreePath<R>) => string
}

/** Chooses nodes of a tree. None: it was closed without a choice; an empty list takes the earlier choice back. */
export const pickFromTree = <R>(choice: TreeChoice<R>) =>
  openOverlay<readonly TreeNode<R>[]>(TreePicker, { ...choice }).result
