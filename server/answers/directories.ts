/*
 * Serves the pickers for companies, departments, positions, roles, groups, people and regions.
 * Trees and people are built for the caller by the directories module; the handlers cut them to
 * one level, narrow them to chosen ids or search them by name. People become nodes through
 * `personNode` before the search, because it compares the node's `fullName`. Regions come from a
 * separate source and are addressed by their codes.
 */
import type * as calls from '@/utils/api/directories'
import { answers, numberOf, recordOf, slice, textOf, type Ask, type ReplyTo } from '../answers.ts'
import {
  colleaguesOf,
  departmentTree,
  flat,
  groupTree,
  namedMembers,
  partOf,
  peopleIn,
  personNode,
  positionTree,
  roleTree,
} from '../site/directories.ts'
import { currentMembership } from '../site/memberships.ts'
import { regionOf, regionsBelow } from '../site/regions.ts'

/**
 * Anything but an array counts as no ids, so a missing field gives an empty selection and no
 * error.
 */
const idsIn = (value: unknown) => (Array.isArray(value) ? value.map(textOf) : [])
/**
 * A blank keyword matches every name, so handlers can apply this filter without testing for a
 * search first.
 */
const named = (text: string, keyword: unknown) => text.includes(textOf(keyword).trim())

/** What lies right below a company or a department, people included; a search finds people wherever they are. */
function below({ me, params, body }: Ask): calls.DirectoryNode[] {
  const people = colleaguesOf(me).map(personNode)
  // A search ignores the id in the path and returns people alone, without departments.
  if (textOf(body.keyword).trim()) return people.filter(({ fullName }) => named(fullName, body.keyword))
  const tree = departmentTree(me)
  // Children are removed and the node is marked as open, so the picker asks again for what lies
  // below. This holds for a department without departments too, since it may have people.
  const closed = (nodes: calls.DirectoryNode[]) =>
    nodes.map((node) => ({ ...node, isLeaf: false, children: null }))
  // The id '0' stands for the root and gives the top of the tree, with no people.
  if (params.id === '0') return closed(tree)
  // Subordinate nodes come first, then the people directly in the department. The node is looked
  // for at the top level of the tree, so an id from further down contributes its people only.
  return [
    ...closed(tree.find(({ id }) => id === params.id)?.children ?? []),
    ...colleaguesOf(me)
      .filter(({ department }) => department.id === params.id)
      .map(personNode),
  ]
}

function names(path: unknown): string[] {
  const codes = idsIn(path)
  // The last code is the most exact, so its region supplies the names of all levels at once where
  // it is known.
  const parts = regionOf(codes.at(-1) ?? '') ?? []
  // A level without a name there is looked up among the regions below the code before it. At level
  // 0 there is no such code, and the search starts from '100000'. A code found nowhere is returned
  // as it is, so the result has as many entries as the path.
  return codes.map(
    (code, level) =>
      parts[level]?.name ??
      regionsBelow(codes[level - 1] ?? '100000').find((region) => region.code === code)?.name ??
      code,
  )
}

export default answers({
  'GET /erp-api/permission/Organize/Selector/0': ({ me }): ReplyTo<typeof calls.getOrganizeSelector> => ({
    list: departmentTree(me),
  }),
  'GET /erp-api/permission/Organize/Department/Selector/0': ({
    me,
  }): ReplyTo<typeof calls.getDepartmentSelector> => ({ list: departmentTree(me) }),
  'GET /erp-api/permission/Organize/Department/SelectAsyncList/:id': ({
    me,
    params,
  }): ReplyTo<typeof calls.selectAsyncList> => {
    const tree = departmentTree(me)
    // Here `flat` lets the id be found at any depth. An unknown id gives an empty list, and the
    // children of each result are cut off below so that one answer holds one level.
    const list = params.id === '0' ? tree : (flat(tree).find(({ id }) => id === params.id)?.children ?? [])
    return { list: list.map((node) => ({ ...node, children: null })) }
  },
  'POST /erp-api/permission/Organize/SelectedList': ({ me, body }): ReplyTo<typeof calls.selectedList> => ({
    list: flat(departmentTree(me)).filter(({ id }) => idsIn(body.ids).includes(id)),
  }),
  'POST /erp-api/permission/Organize/OrganizeCondition': ({ me, body }) => ({
    list: partOf(departmentTree(me), idsIn(body.departIds)),
  }),
  'GET /erp-api/permission/Position/Selector': ({ me }) => ({ list: positionTree(me) }),
  'POST /erp-api/permission/Position/PositionCondition': ({ me, body }) => ({
    list: partOf(positionTree(me), idsIn(body.ids)),
  }),
  'GET /erp-api/permission/Role/Selector': () => ({ list: roleTree() }),
  'POST /erp-api/permission/Role/RoleCondition': ({ body }) => ({
    list: partOf(roleTree(), idsIn(body.ids)),
  }),
  'GET /erp-api/permission/Group/Selector': ({ me }): ReplyTo<typeof calls.getGroupSelector> => groupTree(me),
  'POST /erp-api/permission/Group/GroupCondition': ({ me, body }) => ({
    list: partOf(groupTree(me), idsIn(body.ids)),
  }),

  'POST /erp-api/permission/Users/ImUser/Selector/:id': (ask): ReplyTo<typeof calls.getUserSelectorNew> => ({
    list: below(ask),
  }),
  'POST /erp-api/permission/Users/getUserList': ({ me, body }): ReplyTo<typeof calls.getUserInfoList> => ({
    list: namedMembers(me, idsIn(body.ids)),
  }),
  'POST /erp-api/permission/Users/getSelectedList': ({
    me,
    body,
  }): ReplyTo<typeof calls.getSelectedList> => ({
    list: namedMembers(me, idsIn(body.ids)),
  }),
  'POST /erp-api/permission/Users/getSelectedUserList': ({
    me,
    body,
  }): ReplyTo<typeof calls.getSelectedUserList> => {
    // The paging fields and the keyword come nested in `pagination`, not at the top of the body as
    // in the other searches.
    const { keyword, currentPage, pageSize } = recordOf(body.pagination)
    // The name filter runs before the page is cut, so the total counts the matches and not all the
    // chosen people.
    const people = peopleIn(me, idsIn(body.ids))
      .map(personNode)
      .filter(({ fullName }) => named(fullName, keyword))
    // Translates the request's `currentPage` into the name handed to `slice`; the defaults are
    // page 1 and 20 rows.
    const page = { pageNum: numberOf(currentPage, 1), pageSize: numberOf(pageSize, 20) }
    return { list: slice(people, page), pagination: { total: people.length } }
  },
  'GET /erp-api/permission/Users/getOrganization': ({ me, query }): ReplyTo<typeof calls.getOrganization> =>
    colleaguesOf(me)
      .filter(({ company }) => company === currentMembership(me)?.company)
      .map(personNode)
      .filter(({ fullName }) => named(fullName, query.keyword)),
  'POST /erp-api/permission/Users/getSubordinates': ({ me, body }): ReplyTo<typeof calls.getSubordinates> => {
    // Administrators are recorded by `projectUserId`, so the caller's membership id is compared
    // here and not their person id.
    const own = currentMembership(me)?.projectUserId
    // Somebody counts as a subordinate if the caller administers their company or their
    // department. The caller would match as well, and is taken out by the next filter.
    return colleaguesOf(me)
      .filter(({ company, department }) => [company.adminId, department.adminId].includes(own ?? ''))
      .filter(({ personId }) => personId !== me.id)
      .map(personNode)
      .filter(({ fullName }) => named(fullName, body.keyword))
  },

  'GET /erp-api/system/Area/:id/Selector/0': ({ params }): ReplyTo<typeof calls.getProvinceSelector> => {
    const { id = '' } = params
    // Region codes have six digits: a province ends in 0000 and a city in 00. So '440300' is a
    // city and what lies below it is a leaf, while '440000' is a province whose cities can be
    // opened. The id '-1' asks for the top level.
    const isCity = id.endsWith('00') && !id.endsWith('0000')
    return {
      list: regionsBelow(id === '-1' ? '100000' : id).map(({ code, name }) => ({
        id: code,
        fullName: name,
        isLeaf: isCity,
      })),
    }
  },
  'POST /erp-api/system/Area/GetAreaByIds': ({ body }): ReplyTo<typeof calls.getProvinceSelectorInfoList> =>
    Array.isArray(body.idsList) ? body.idsList.map(names) : [],
})
