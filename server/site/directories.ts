/*
 * Turns the memberships of the project somebody currently works in into trees of companies,
 * departments, positions, roles and trades, and turns chosen values back into names, nodes or
 * people. Values that carry a kind are split by one helper, and a single table then says for each
 * kind how to name an id and which id a member has. A new kind needs an entry in that table, or
 * its values match nobody and have no name.
 */
import type { DirectoryNode } from '@/utils/api/directories'
import { currentMembership, membersOf, type Membership } from './memberships.ts'
import { personOf, type Person } from './people.ts'
import { companiesIn, companyOf, departmentOf, departmentsOf } from './projectCompanies.ts'

/*
 * Whom and what forms choose from, in the project that somebody works in. The ids are those that the plan server gives in
 * a person's record.
 */

export const colleaguesOf = (me: Person): Membership[] => membersOf(currentMembership(me)?.projectId)

/**
 * Object keys that look like whole numbers are listed in ascending order, so the tree of roles
 * begins with '0', although it is written last here.
 */
const roles: Record<string, string> = { '1': '项目管理人员', '2': '普通成员', '0': '访客' }

/** What a department, position, role or group is called, and who belongs to it. */
const kinds: Record<
  string,
  { nameOf: (id: string) => string | undefined; idOf: (member: Membership) => string }
> = {
  department: { nameOf: (id) => departmentOf(id)?.departmentName, idOf: ({ department }) => department.id },
  company: { nameOf: (id) => companyOf(id)?.companyName, idOf: ({ company }) => company.id },
  position: { nameOf: (id) => id, idOf: ({ postName }) => postName },
  role: { nameOf: (id) => roles[id], idOf: ({ identityType }) => identityType },
  group: { nameOf: (id) => id, idOf: ({ trade }) => trade },
  user: { nameOf: (id) => personOf(id)?.name, idOf: ({ personId }) => personId },
}

/**
 * A Set keeps the order of first appearance, so positions and trades are listed as the members
 * bring them up.
 */
const once = <T>(values: readonly T[]) => [...new Set(values)]
const leaf = (id: string, fullName: string, type: string): DirectoryNode => ({
  ...{ id, fullName, type },
  isLeaf: true,
  hasChildren: false,
})
const branch = (id: string, fullName: string, type: string, children: DirectoryNode[]): DirectoryNode => ({
  ...{ id, fullName, type, children },
  isLeaf: false,
  hasChildren: true,
})

/**
 * The node's id is the personId, the same one that the 'user' kind compares, so a chosen node can
 * be traced back to its member.
 */
export const personNode = ({ personId, company, department }: Membership): DirectoryNode => {
  const person = personOf(personId)
  return {
    ...leaf(personId, person?.name ?? '', 'user'),
    headIcon: person?.avater,
    organize: `${company.companyName}/${department.departmentName}`,
  }
}

/**
 * Companies stand above their departments. Each node carries the names and ids on its path from
 * the company down, so a department can be shown without its parent.
 */
export const departmentTree = (me: Person): DirectoryNode[] =>
  companiesIn(currentMembership(me)?.projectId).map(({ id, companyName }) => ({
    ...branch(
      id,
      companyName,
      'company',
      departmentsOf(id).map((one) => ({
        ...leaf(one.id, one.departmentName, 'department'),
        organize: `${companyName}/${one.departmentName}`,
        organizeIds: [id, one.id],
        lastFullName: one.departmentName,
      })),
    ),
    organize: companyName,
    organizeIds: [id],
  }))

export const positionTree = (me: Person): DirectoryNode[] =>
  companiesIn(currentMembership(me)?.projectId).map(({ id, companyName }) => {
    // Only positions that some member of this company holds are offered.
    const members = colleaguesOf(me).filter(({ company }) => company.id === id)
    const posts = once(members.map(({ postName }) => postName))
    // The text of a position is also its id, so two companies with the same position yield equal
    // ids, and choosing one finds the holders in both.
    const children = posts.map((post) => leaf(post, post, 'position'))
    return branch(id, companyName, 'company', children)
  })

export const roleTree = (): DirectoryNode[] => {
  const children = Object.entries(roles).map(([id, name]) => leaf(id, name, 'role'))
  return [branch('roles', '项目角色', '', children)]
}

export const groupTree = (me: Person): DirectoryNode[] => {
  const trades = once(colleaguesOf(me).map(({ trade }) => trade))
  const children = trades.map((trade) => leaf(trade, trade, 'group'))
  return [branch('trades', '工种', '0', children)]
}

/** The nodes with such ids, and what stands above them. */
export const partOf = (nodes: readonly DirectoryNode[], ids: readonly string[]): DirectoryNode[] =>
  nodes.flatMap((node) => {
    // A match keeps its whole subtree, so what lies below it isn't searched.
    if (ids.includes(node.id)) return [node]
    const children = partOf(node.children ?? [], ids)
    // A parent is copied with only the children that led to a match, which leaves the given tree
    // unchanged. Asking for one department gives its company with that department alone.
    return children.length ? [{ ...node, children }] : []
  })

/**
 * Each node comes before its descendants and keeps its own children too.
 */
export const flat = (nodes: readonly DirectoryNode[]): DirectoryNode[] =>
  nodes.flatMap((node) => [node, ...flat(node.children ?? [])])

/** Members of several kinds come as their id, "--" and their kind. */
const parted = (value: string): [id: string, kind: string] => {
  // Without "--" a value counts as a person: '1001' becomes ['1001', 'user'], and '2--role'
  // becomes ['2', 'role'].
  const [id = '', kind = 'user'] = value.split('--')
  return [id, kind]
}

/** What somebody, or a department and the like, is called. */
export const memberName = (value: string) => {
  const [id, kind] = parted(value)
  return kinds[kind]?.nameOf(id)
}

export const namedMembers = (me: Person, values: readonly string[]): DirectoryNode[] =>
  values.flatMap((value) => {
    const [id, kind] = parted(value)
    // False for other kinds, and undefined for a person outside the project; both go on to the
    // plain name below.
    const member = kind === 'user' && colleaguesOf(me).find(({ personId }) => personId === id)
    if (member) return [personNode(member)]
    const fullName = memberName(value)
    // What has no name is left out, so the result can be shorter than the values.
    return fullName ? [leaf(id, fullName, kind)] : []
  })

/** The people that belong to any of them. */
export const peopleIn = (me: Person, values: readonly string[]): Membership[] => {
  const wanted = values.map(parted)
  // Filtering the members, not the values, lists a person once even when both their department and
  // their role were chosen.
  return colleaguesOf(me).filter((member) => wanted.some(([id, kind]) => kinds[kind]?.idOf(member) === id))
}
