import type { TreeNode } from '@/components/list/Tree/tree'
import type { FormField, Option } from '@/utils/api/formConf'
import { partsOf } from '../options'

/** A node with all that stands above it: two of one name, or of one id, are two choices. */
export interface Branch {
  values: readonly unknown[]
  records: readonly Option[]
}

const keyOf = (values: readonly unknown[]) => JSON.stringify(values.map(String))

/** The options as a tree. */
export function branchesOf(field: FormField): TreeNode<Branch>[] {
  const parts = partsOf(field)
  const below = (options: readonly Option[], { values, records }: Branch): TreeNode<Branch>[] =>
    options.map((option) => {
      const own = { values: [...values, option[parts.value]], records: [...records, option] }
      return {
        id: keyOf(own.values),
        title: String(option[parts.text] ?? ''),
        record: own,
        children: below((option[parts.children] ?? []) as Option[], own),
      }
    })
  return below(field.options ?? [], { values: [], records: [] })
}

/** What a choice is called: all from the top down, or its own name alone. */
export const titleOf = (names: readonly string[], { showAllLevels = true }: FormField) =>
  showAllLevels ? names.join('/') : (names.at(-1) ?? '')

/** The choice that a field holds. What the options don't have keeps its ids. */
export function branchAt(nodes: readonly TreeNode<Branch>[], values: readonly unknown[], field: FormField) {
  const names: string[] = []
  let level: readonly TreeNode<Branch>[] = nodes
  let found: TreeNode<Branch> | undefined
  values.forEach((value, depth) => {
    const id = keyOf(values.slice(0, depth + 1))
    found = level.find((node) => node.id === id)
    names.push(found?.title ?? String(value))
    level = found?.children ?? []
  })
  return {
    id: keyOf(values),
    title: titleOf(names, field),
    record: { values, records: found?.record?.records ?? [] },
  }
}
