import type { DialogRecord, UserBasic } from '@/store/modules/plan'

/** A person by their id on the plan server, a group chat as "d:" and its id. */
export type Who = number | string

/** Somebody, or a group chat, as the lists show them. */
export interface Entry {
  userId: Who
  type: 'user' | 'group'
  name?: string
  groupType?: DialogRecord['groupType']
  avatar?: string
  bot?: number | boolean
}

/** Who can be chosen, and how many. */
export interface UserOptions {
  title?: string
  /** What the choice means, above the lists. */
  tip?: string
  placeholder?: string
  /** With 1, a new choice takes the place of the old one. */
  multipleMax?: number
  /** They stay, once they are chosen. */
  uncancelable?: readonly Who[]
  /** They are shown, but can't be chosen. */
  disabledChoice?: readonly Who[]
  /** They are left out of the contacts. */
  NoShow?: readonly Who[]
  /** Nobody but these is offered. */
  candidates?: readonly (UserBasic & { name?: string })[]
  /** Offers only the members of a plan, those who are not in one yet, or the members of a conversation. */
  planId?: number | string
  noPlanId?: number
  dialogId?: number
  /** Offers group chats beside people; `onlyGroup` takes the people away. */
  showDialog?: boolean
  onlyGroup?: boolean
  /** A search also finds bots, or people whose account is closed. */
  showBot?: boolean
  showDisable?: boolean
  showSelectAll?: boolean
  /** Who is chosen by now: what others have changed since the lists opened stays. */
  latest?: () => Promise<readonly Who[]>
}

/** Some hosts keep a single id, or a text with commas between the ids. */
export function idsOf(value: readonly Who[] | number | string): readonly Who[] {
  if (typeof value === 'object') return value
  return String(value)
    .split(',')
    .map(Number)
    .filter((id) => id > 0)
}

export const keysOf = (ids: readonly Who[] = []) => new Set(ids.map(String))

/** What a tap leaves chosen; `full` says that there was no room for more. */
export interface Choice {
  chosen: readonly Who[]
  full?: boolean
}

/** Somebody in the lists is tapped. */
export function toggled(chosen: readonly Who[], id: Who, options: UserOptions): Choice {
  const { multipleMax = 0 } = options
  if (keysOf(chosen).has(String(id))) {
    const stays = keysOf(options.uncancelable).has(String(id))
    return { chosen: stays ? chosen : chosen.filter((other) => String(other) !== String(id)) }
  }
  if (keysOf(options.disabledChoice).has(String(id))) return { chosen }
  if (!multipleMax || chosen.length < multipleMax) return { chosen: [...chosen, id] }
  return multipleMax === 1 ? { chosen: [id] } : { chosen, full: true }
}

/** Whether all who are listed are chosen, as far as they can be. */
export function areAllChosen(chosen: readonly Who[], listed: readonly Who[], options: UserOptions): boolean {
  const [marks, barred] = [keysOf(chosen), keysOf(options.disabledChoice)]
  const open = listed.filter((id) => marks.has(String(id)) || !barred.has(String(id)))
  return open.length > 0 && open.every((id) => marks.has(String(id)))
}

/** "全选" is tapped: all who are listed are chosen, or none of them. Whoever isn't listed stays as they are. */
export function allToggled(chosen: readonly Who[], listed: readonly Who[], options: UserOptions): Choice {
  if (areAllChosen(chosen, listed, options)) {
    const [shown, staying] = [keysOf(listed), keysOf(options.uncancelable)]
    return { chosen: chosen.filter((id) => !shown.has(String(id)) || staying.has(String(id))) }
  }
  const out = keysOf([...chosen, ...(options.disabledChoice ?? [])])
  const more = listed.filter((id) => !out.has(String(id)))
  const room = options.multipleMax ? options.multipleMax - chosen.length : Infinity
  return { chosen: [...chosen, ...more.slice(0, Math.max(0, room))], full: more.length > room }
}

const entryOf = ({ id, type, dialogUser, name, groupType, avatar, bot }: DialogRecord): Entry => ({
  userId: type === 'user' ? (dialogUser?.userId ?? 0) : `d:${id}`,
  type: type ?? 'group',
  name: name ?? undefined,
  groupType,
  avatar: avatar ?? undefined,
  bot,
})

/** Pinned ones first, then those with the most to-dos, then the latest. */
const inOrder = (one: DialogRecord, other: DialogRecord) =>
  (other.topTime ?? '').localeCompare(one.topTime ?? '') ||
  (other.todoNum ?? 0) - (one.todoNum ?? 0) ||
  (other.lastTime ?? '').localeCompare(one.lastTime ?? '')

/** With whom the person has conversations. */
export function recentEntries(dialogs: readonly DialogRecord[], options: UserOptions): Entry[] {
  const { showBot, onlyGroup, showDialog } = options
  return dialogs
    .filter(({ name, dialogDelete, bot }) => name && dialogDelete !== 1 && (showBot || !bot))
    .filter(({ type, dialogUser }) => (type === 'group' ? showDialog : dialogUser && !onlyGroup))
    .sort(inOrder)
    .map(entryOf)
}

/** The records of chosen ids. Of people the plan store knows more, by their id. */
export const formatSelect = (ids: readonly Who[], dialogs: readonly DialogRecord[]): Entry[] =>
  ids.map((userId) => {
    const dialog = dialogs.find(({ id }) => `d:${id}` === userId)
    return dialog ? entryOf(dialog) : { type: String(userId).startsWith('d:') ? 'group' : 'user', userId }
  })
