import { path, read } from '../request'

/* Who and what a company consists of, as forms choose from it. */

/** A company, department, position, role, group or person. */
export interface DirectoryNode {
  id: string
  fullName: string
  type?: string
  icon?: string
  isLeaf?: boolean
  hasChildren?: boolean
  children?: DirectoryNode[] | null
  /** Of organisations: the whole name, and the ids from the top down to this one. */
  organize?: string
  organizeIds?: string[]
  lastFullName?: string
  /** Of people: the path of their picture on the main server. */
  headIcon?: string | null
}

interface Nodes {
  list: DirectoryNode[] | null
}

const quiet = { load: false }
const permission = '/erp-api/permission'

export const getOrganizeSelector = () =>
  read.get<Nodes>(`${permission}/Organize/Selector/0`, undefined, quiet)
export const getDepartmentSelector = () =>
  read.get<Nodes>(`${permission}/Organize/Department/Selector/0`, undefined, quiet)
export const getPositionSelector = () => read.get<Nodes>(`${permission}/Position/Selector`, undefined, quiet)
export const getRoleSelector = () => read.get<Nodes>(`${permission}/Role/Selector`, undefined, quiet)
export const getGroupSelector = () => read.get<DirectoryNode[] | null>(`${permission}/Group/Selector`)

/** What lies right below a company or department. */
export const selectAsyncList = (id: string) =>
  read.get<Nodes>(permission + path`/Organize/Department/SelectAsyncList/${id}`, undefined, quiet)
export const selectedList = (ids: readonly string[]) =>
  read.post<Nodes>(`${permission}/Organize/SelectedList`, { ids }, quiet)

/* The parts of the trees that a field is limited to. */

export const getOrgByOrganizeCondition = (departIds: readonly unknown[]) =>
  read.post<Nodes>(`${permission}/Organize/OrganizeCondition`, { departIds })
export const getPositionByPositionCondition = (ids: readonly unknown[]) =>
  read.post<Nodes>(`${permission}/Position/PositionCondition`, { ids })
export const getRoleCondition = (ids: readonly unknown[]) =>
  read.post<Nodes>(`${permission}/Role/RoleCondition`, { ids })
export const getGroupCondition = (ids: readonly unknown[]) =>
  read.post<Nodes>(`${permission}/Group/GroupCondition`, { ids })

/* People. */

/** People and what else lies right below a node, "0" for the top. */
export const getUserSelectorNew = (nodeId: string, keyword = '') =>
  read.post<Nodes>(permission + path`/Users/ImUser/Selector/${nodeId}`, { keyword }, quiet)
export const getUserInfoList = (ids: readonly string[]) =>
  read.post<Nodes>(`${permission}/Users/getUserList`, { ids })
export const getSubordinates = (keyword = '') =>
  read.post<DirectoryNode[] | null>(`${permission}/Users/getSubordinates`, { keyword })
export const getOrganization = (keyword = '') =>
  read.get<DirectoryNode[] | null>(`${permission}/Users/getOrganization`, { keyword, organizeId: '0' })
/** Names of ids that are followed by "--" and their kind. */
export const getSelectedList = (ids: readonly string[]) =>
  read.post<Nodes>(`${permission}/Users/getSelectedList`, { ids })

interface PeoplePage {
  currentPage: number
  pageSize: number
  keyword: string
}

/** The people that a field is limited to. */
export const getSelectedUserList = (ids: readonly string[], pagination: PeoplePage) =>
  read.post<{ list: DirectoryNode[]; pagination: { total: number } }>(
    `${permission}/Users/getSelectedUserList`,
    {
      ids,
      pagination,
    },
  )

/* Areas, from the provinces down. */

export const getProvinceSelector = (id: string) =>
  read.get<Nodes>(path`/erp-api/system/Area/${id}/Selector/0`)
/** The names along each path of ids. */
export const getProvinceSelectorInfoList = (idsList: readonly (readonly string[])[]) =>
  read.post<string[][] | null>('/erp-api/system/Area/GetAreaByIds', { idsList })
