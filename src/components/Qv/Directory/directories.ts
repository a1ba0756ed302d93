import { nodeIn, type TreeNode, type TreePath } from '@/components/list/Tree/tree'
import type { useBaseStore } from '@/store/modules/base'
import * as api from '@/utils/api/directories'
import type { DirectoryNode } from '@/utils/api/directories'
import type { FormField } from '@/utils/api/formConf'
import { together } from '../chosen'

/** A node, as forms see it. */
export interface Entry {
  /** What a record keeps of it. */
  value: unknown
  /** What scripts are told about it: the value, unless told otherwise. */
  told?: unknown
  type?: string
  /** What it is called once it is chosen. */
  name: string
}
export type EntryNode = TreeNode<Entry>

type Base = ReturnType<typeof useBaseStore>
type Part = ReturnType<typeof api.getRoleCondition>

/** A directory of the company's that a field chooses from. */
export interface Directory {
  title: string
  /** Records keep the ids from the top down, in place of the last alone. */
  isPath?: boolean
  /** It can't be searched by name. */
  isEndless?: boolean
  /** What lies below a path. A whole tree comes at once. */
  load: (path: TreePath<Entry>, field: FormField, base: Base) => Promise<EntryNode[]>
  /** The nodes that a field holds already. */
  find: (values: readonly unknown[], field: FormField, base: Base) => Promise<EntryNode[]>
  /** Where the tree comes level by level. */
  search?: (words: string, base: Base) => Promise<EntryNode[]>
  can: (path: TreePath<Entry>, field: FormField) => boolean
}

export const nodeOf = (title: string, entry: Entry, children?: EntryNode[]): EntryNode => ({
  id: String(entry.value),
  title,
  record: entry,
  children,
})

type Read = (node: DirectoryNode) => Entry

const treeOf = (nodes: readonly DirectoryNode[] | null | undefined, read: Read): EntryNode[] =>
  (nodes ?? []).map((node) => nodeOf(node.fullName, read(node), treeOf(node.children, read)))

const named = (node: DirectoryNode): Entry => ({
  value: node.id,
  told: node,
  type: node.type,
  name: node.lastFullName || node.fullName,
})

/** A directory that fits into one answer. */
function whole(settings: {
  title: string
  isPath?: boolean
  all: (base: Base) => Promise<readonly DirectoryNode[]>
  part: (ids: readonly unknown[]) => Part
  isPart?: (selectType: string) => boolean
  read?: Read
  can: Directory['can']
}): Directory {
  const {
    title,
    isPath,
    all,
    part,
    isPart = (selectType) => selectType !== 'all',
    read = named,
    can,
  } = settings
  return {
    title,
    isPath,
    can,
    async load(_path, { selectType = 'all', ableIds = [] }, base) {
      return treeOf(isPart(selectType) ? (await part(ableIds)).data?.list : await all(base), read)
    },
    async find(values, _field, base) {
      const tree = treeOf(await all(base), read)
      return values.flatMap((value) => nodeIn(tree, String(value)) ?? [])
    },
  }
}

const typeOf = (path: TreePath<Entry>) => path.at(-1)?.record?.type

const organizeSelect = whole({
  title: '组织选择',
  isPath: true,
  all: (base) => base.getDepartmentTree(),
  part: (paths) => api.getOrgByOrganizeCondition(paths.map((path) => [path].flat().at(-1))),
  read: ({ organizeIds = [], organize, fullName }) => {
    const name = organize || fullName
    return { value: organizeIds, told: name, name }
  },
  can: (path) => !!path.at(-1)?.id,
})

const posSelect = whole({
  title: '岗位选择',
  all: (base) => base.getPositionTree(),
  part: api.getPositionByPositionCondition,
  can: (path) => typeOf(path) === 'position',
})

const departmentsNamed = together(api.selectedList)
/** The names along each path of ids, by the path as a text. */
const areasNamed = together(async (keys) => {
  const { data } = await api.getProvinceSelectorInfoList(keys.map((key) => key.split(',')))
  return new Map(keys.map((key, index) => [key, data?.[index]]))
})

/** Their scripts were written for the id alone. */
const department = (node: DirectoryNode): Entry => ({ ...named(node), told: undefined })

const depSelect: Directory = {
  title: '部门选择',
  async load(path, { selectType = 'all', ableIds = [] }) {
    if (selectType !== 'all')
      return treeOf((await api.getOrgByOrganizeCondition(ableIds)).data?.list, department)
    const { data } = await api.selectAsyncList(path.at(-1)?.id ?? '0')
    return (data?.list ?? []).map((node) =>
      nodeOf(node.fullName, department(node), node.isLeaf ? [] : undefined),
    )
  },
  async find(values) {
    const { data } = await departmentsNamed(values.map(String))
    return (data?.list ?? []).map((node) => nodeOf(node.fullName, department(node)))
  },
  async search(words, base) {
    const found = (nodes: readonly DirectoryNode[]): EntryNode[] =>
      nodes.flatMap((node) => [
        ...(node.type !== 'company' && node.fullName.includes(words)
          ? [nodeOf(node.organize || node.fullName, department(node), [])]
          : []),
        ...found(node.children ?? []),
      ])
    return found(await base.getDepartmentTree())
  },
  can: (path) => typeOf(path) !== 'company',
}

/** The provinces count as 0. */
const depthOf = ({ level = 2 }: FormField) => level + 1

const areaSelect: Directory = {
  title: '省市区',
  isPath: true,
  isEndless: true,
  async load(path, field) {
    const above = path.at(-1)?.record
    const { data } = await api.getProvinceSelector((above?.value as string[] | undefined)?.at(-1) ?? '-1')
    const isLast = path.length + 1 >= depthOf(field)
    return (data?.list ?? []).map(({ id, fullName, isLeaf }) =>
      nodeOf(
        fullName,
        {
          value: [...((above?.value as string[]) ?? []), id],
          told: [...((above?.told as object[]) ?? []), { fullName, id }],
          name: above ? `${above.name}/${fullName}` : fullName,
        },
        isLast || isLeaf ? [] : undefined,
      ),
    )
  },
  async find(values) {
    const paths = values as string[][]
    const names = await areasNamed(paths.map(String))
    return paths.map((path) => {
      const parts = names.get(String(path)) ?? path
      const told = path.map((id, level) => ({ fullName: parts[level] ?? id, id }))
      return nodeOf(parts.at(-1) ?? '', { value: path, told, name: parts.join('/') })
    })
  },
  // Some cities have no districts.
  can: (path, field) => path.length >= depthOf(field) || path.at(-1)?.children?.length === 0,
}

/** By the kind of field. */
export const directories: Record<string, Directory | undefined> = {
  organizeSelect,
  depSelect,
  posSelect,
  roleSelect: whole({
    title: '角色选择',
    all: (base) => base.getRoleTree(),
    part: api.getRoleCondition,
    can: (path) => typeOf(path) === 'role',
  }),
  groupSelect: whole({
    title: '分组选择',
    all: (base) => base.getGroupTree(),
    part: api.getGroupCondition,
    isPart: (selectType) => selectType === 'custom',
    can: (path) => path.length > 1,
  }),
  areaSelect,
  // Searches for what the system filled in.
  currOrganize: organizeSelect,
  currDept: depSelect,
  currPosition: posSelect,
}
