import type { TreeNode, TreePath } from '@/components/list/Tree/tree'
import type { useBaseStore } from '@/store/modules/base'
import {
  getOrganization,
  getSelectedList,
  getSubordinates,
  getUserInfoList,
  getUserSelectorNew,
  type DirectoryNode,
} from '@/utils/api/directories'
import type { FormField } from '@/utils/api/formConf'
import { together } from '../chosen'
import { listOf } from '../options'

export const peopleNamed = together(getUserInfoList)
export const membersNamed = together(getSelectedList)

export type Member = TreeNode<DirectoryNode>

/** People alone, or also departments, roles and so on: those keep their kind beside their id. */
export const isMixed = ({ __config__: { qvKey } }: FormField) => qvKey === 'usersSelect'

export const memberOf = (node: DirectoryNode, mixed: boolean): Member => ({
  id: mixed ? `${node.id}--${node.type ?? 'user'}` : node.id,
  title: node.fullName,
  record: node,
})

/** Where members are looked for; several are tabs. */
export interface Source {
  title: string
  /** What lies below a path. The words narrow the top. */
  load: (path: TreePath<DirectoryNode>, words: string) => Promise<Member[]>
  can: (path: TreePath<DirectoryNode>) => boolean
  /** It comes whole, so the phone searches it. */
  whole?: boolean
}

type Nodes = readonly DirectoryNode[] | null | undefined

export function sourcesOf(field: FormField, base: ReturnType<typeof useBaseStore>): Source[] {
  const mixed = isMixed(field)
  const treeOf = (nodes: Nodes): Member[] =>
    (nodes ?? []).map((node) => ({ ...memberOf(node, mixed), children: treeOf(node.children) }))
  const typeOf = (path: TreePath<DirectoryNode>) => path.at(-1)?.record?.type
  const isPerson: Source['can'] = (path) => typeOf(path) === 'user'
  const isMember: Source['can'] = (path) => !['', '0'].includes(String(typeOf(path) ?? ''))

  const departments: Source = {
    title: mixed ? '部门' : '全部数据',
    async load(path, words) {
      const { data } = await getUserSelectorNew(path.at(-1)?.record?.id ?? '0', path.length ? '' : words)
      return (data?.list ?? []).map((node) => ({
        ...memberOf(node, mixed),
        children: node.isLeaf || node.type === 'user' ? [] : undefined,
      }))
    },
    can: mixed && field.multiple ? isMember : isPerson,
  }
  const whole = (title: string, ask: () => Promise<Nodes>): Source => ({
    title,
    load: async () => treeOf(await ask()),
    can: isMember,
    whole: true,
  })
  const people = (title: string, ask: (words: string) => Promise<{ data: Nodes }>): Source => ({
    title,
    load: async (_path, words) => treeOf((await ask(words)).data),
    // Some servers leave the kind out where all are people.
    can: (path) => (typeOf(path) ?? 'user') === 'user',
  })

  if (!mixed) return [departments, people('当前组织', getOrganization), people('我的下属', getSubordinates)]
  if (!field.multiple) return [departments]
  return [
    departments,
    whole('角色', () => base.getRoleTree()),
    whole('岗位', () => base.getPositionTree()),
    whole('分组', () => base.getGroupTree()),
  ]
}

const kinds: Record<string, string | undefined> = {
  dep: 'department',
  pos: 'position',
  role: 'role',
  group: 'group',
}

/** Whom a field is limited to, as the server takes it; none where anybody can be chosen. */
export function allowedFor(field: FormField): string[] | undefined {
  const { selectType = 'all', ableIds, ableRelationIds } = field
  if (selectType === 'all') return undefined
  const kind = isMixed(field) ? undefined : kinds[selectType]
  return kind ? listOf(ableRelationIds).map((id) => `${id}--${kind}`) : listOf(ableIds).map(String)
}
