import { modulesIn } from '../modules.ts'
import type { Membership } from './memberships.ts'

/** Where an entry can stand, in the order of the workbench. */
const groups = ['设备监测', '视频与识别', '人员管理', '质量与安全', '智能助手', '工友服务'] as const

/** A module that the workbench offers. */
interface Entry {
  text: string
  path: string
  /** As the app's `MenuIcon` knows it. */
  picture: string
  /** Ordinary members have it too, not only those who run the project. */
  members?: true
}

/** The entries of one subsystem, by their group. Each file in menu/ exports one. */
export type MenuPart = Partial<Record<(typeof groups)[number], Entry[]>>

const parts = (await modulesIn<{ default: MenuPart }>('site/menu')).map(([, part]) => part.default)

/** What somebody may open who doesn't run the project, until they are given more. */
const forMembers = new Set<string>()

/** The whole menu of the app. */
export const appMenu = groups.map((text, place) => {
  const parentId = String((place + 1) * 100)
  const entries = parts.flatMap((part) => part[text] ?? [])
  const children = entries.map(({ text, path, picture, members }, at) => {
    const id = String(Number(parentId) + at + 1)
    if (members) forMembers.add(id)
    return { id, parentId, text, path, images: `${picture}.png` }
  })
  return { id: parentId, text, children }
})

const all = appMenu.flatMap(({ children }) => children)
/** A module by its id or its text. */
export const moduleOf = (name: string) => all.find(({ id, text }) => id === name || text === name)

/** The part of the menu that consists of these entries. */
const menuWith = (ids: ReadonlySet<string>) =>
  appMenu
    .map((group) => ({ ...group, children: group.children.filter(({ id }) => ids.has(id)) }))
    .filter(({ children }) => children.length)

/** The modules that the members of projects were given, by their `projectUserId`. */
export const granted = new Map<string, ReadonlySet<string>>()

export function menuOf({ projectUserId, identityType }: Pick<Membership, 'projectUserId' | 'identityType'>) {
  const given = granted.get(projectUserId)
  if (given) return menuWith(given)
  return identityType === '1' ? appMenu : menuWith(forMembers)
}
