import type { WorkbenchMenuGroup, WorkbenchMenuItem } from '@/utils/api/workbench'

/** The most shortcuts that the workbench shows. */
export const places = 8

/** The shortcuts in their order, and what is left of the menu. */
export interface Choice {
  chosen: readonly WorkbenchMenuItem[]
  offered: readonly WorkbenchMenuGroup[]
}

const same = (one: { id: unknown }, other: { id: unknown }) => String(one.id) === String(other.id)

/** The menu with other entries in the group that one of them belongs to. */
const regrouped = (
  menu: readonly WorkbenchMenuGroup[],
  { parentId }: WorkbenchMenuItem,
  change: (entries: WorkbenchMenuItem[]) => WorkbenchMenuItem[],
) =>
  menu.map((group) =>
    same(group, { id: parentId }) ? { ...group, children: change(group.children) } : group,
  )

/** The shortcuts that still lead somewhere: a module may have been taken from the person since. */
export const stillGranted = (
  shortcuts: readonly WorkbenchMenuItem[],
  menu: readonly WorkbenchMenuGroup[],
): WorkbenchMenuItem[] =>
  shortcuts.filter((entry) => menu.some(({ children }) => children?.some((one) => same(one, entry))))

export const choiceOf = (
  chosen: readonly WorkbenchMenuItem[],
  menu: readonly WorkbenchMenuGroup[],
): Choice => ({
  chosen: stillGranted(chosen, menu),
  offered: menu.map((group) => ({
    ...group,
    children: (group.children ?? []).filter((entry) => !chosen.some((taken) => same(taken, entry))),
  })),
})

export const withEntry = ({ chosen, offered }: Choice, entry: WorkbenchMenuItem): Choice => ({
  chosen: [...chosen, entry],
  offered: regrouped(offered, entry, (entries) => entries.filter((other) => !same(other, entry))),
})

export const withoutEntry = ({ chosen, offered }: Choice, entry: WorkbenchMenuItem): Choice => ({
  chosen: chosen.filter((other) => !same(other, entry)),
  offered: regrouped(offered, entry, (entries) => [...entries, entry]),
})

/** Two shortcuts change places; the others stay where they are. */
export const exchanged = ({ chosen, offered }: Choice, one: number, other: number): Choice => ({
  chosen: chosen.map(
    (entry, place) => chosen[place === one ? other : place === other ? one : place] ?? entry,
  ),
  offered,
})
