import { appMenu, granted, menuOf } from './menu.ts'
import { ageOf, personOf, type Person } from './people.ts'
import type { Membership } from './memberships.ts'

interface Menu {
  id: string
  title: string
  children: Menu[]
}

let count = 0
const menu = (title: string, ...children: (Menu | string)[]): Menu => ({
  id: `m${++count}`,
  title,
  children: children.map((child) => (typeof child === 'string' ? menu(child) : child)),
})

/** The menus of the three clients: the big screen, the office's console and the app. */
const menus: Record<string, Menu[]> = {
  1: [
    menu('项目总览', '工程进度', '现场人数', '天气预警'),
    menu('设备大屏', menu('起重设备', '塔吊', '升降机'), '扬尘噪音', '用水用电'),
    menu('视频墙'),
  ],
  2: [
    menu('项目管理', '基本信息', '参建企业', menu('人员管理', '花名册', '进出场记录', '黑名单')),
    menu('质量安全', '巡检计划', '整改台账'),
    menu('系统设置', '角色', '字典', '操作日志'),
  ],
  3: appMenu.map(({ id, text, children }) => ({
    id,
    title: text,
    children: children.map((entry) => ({ id: entry.id, title: entry.text, children: [] })),
  })),
}
export const menusOf = (client: string) => menus[client] ?? []

/** What administrators may use on the big screen and in the console; what they may in the app stands with its menu. */
const elsewhere = new Map<string, ReadonlySet<string>>()
const key = (member: Membership, client: string) => `${member.projectUserId} ${client}`

function permsOf(member: Membership, client: string): ReadonlySet<string> {
  if (client !== '3') return elsewhere.get(key(member, client)) ?? new Set(['m1', 'm2'])
  return new Set(menuOf(member).flatMap(({ id, children }) => [id, ...children.map((entry) => entry.id)]))
}

export function permit(member: Membership, client: string, perms: readonly string[]) {
  if (client === '3') granted.set(member.projectUserId, new Set(perms))
  else elsewhere.set(key(member, client), new Set(perms))
}

const only = (nodes: readonly Menu[], perms: ReadonlySet<string>): Menu[] =>
  nodes.filter(({ id }) => perms.has(id)).map((node) => ({ ...node, children: only(node.children, perms) }))

/** The part of a client's menus that somebody may use. */
export const menusFor = (member: Membership, client: string) => only(menusOf(client), permsOf(member, client))

/** An administrator as the project's lists show them. */
export function administratorRow(member: Membership, me: Person) {
  const person = personOf(member.personId)
  return {
    projectUserId: member.projectUserId,
    userId: member.personId,
    isLeader: member.role === 0 ? 1 : 0,
    isLoginId: member.personId === me.id ? 1 : 0,
    name: person?.name ?? '',
    avater: person?.avater ?? '',
    gender: Number(person?.gender),
    age: person && ageOf(person),
    postName: member.postName,
    companyName: member.company.companyName,
  }
}
