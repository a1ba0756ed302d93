import type { DialogMessage, DialogRecord } from '@/store/modules/plan'
import { holds, type Stretch } from '@/store/modules/plan/messages/stretches'
import { isSet } from '@/store/modules/plan/records'

/* What stands in the list of a chat, as rules over its messages and its conversation's record. */

export interface View {
  /** The message whose answers are shown; 0 shows the whole conversation. */
  msgId: number
  /** "tag", "todo", "link" or an `mtype`; empty for all. */
  msgType: string
  /** All that the phone has, unless told. */
  stretch?: Stretch
}

function isOfKind(message: DialogMessage, kind: string) {
  if (!kind) return true
  return kind === 'tag' || kind === 'todo' || kind === 'link' ? isSet(message[kind]) : message.mtype === kind
}

/** What is under way comes last. An edited message says its new words where it stands. */
function withUnderWay(known: readonly DialogMessage[], underWay: readonly DialogMessage[]) {
  const edits = new Map(underWay.map((message) => [message.id, message]))
  const all = known.map((message) => {
    const edit = edits.get(message.id)
    edits.delete(message.id)
    return edit ? ({ ...message, type: edit.type, msg: edit.msg } as DialogMessage) : message
  })
  return [...all, ...edits.values()]
}

/** The messages of a view: the one that is answered first, what is under way behind the newest. */
export function listed(
  known: readonly DialogMessage[],
  underWay: readonly DialogMessage[],
  { msgId, msgType, stretch = { prevId: 0, nextId: Infinity } }: View,
): readonly DialogMessage[] {
  const all = underWay.length ? withUnderWay(known, underWay) : known
  const isListed = (message: DialogMessage, at: number) =>
    (at < known.length ? holds(stretch, message.id) : stretch.nextId === Infinity) &&
    (!msgId || (message.replyId === msgId && message.id !== msgId)) &&
    isOfKind(message, msgType)
  return [...all.filter(({ id }) => id === msgId), ...all.filter(isListed)]
}

/** Somebody's messages that came behind a place and have not been read. */
export const newBehind = (list: readonly DialogMessage[], last: number, userId: number) =>
  list.filter((message) => message.id > last && message.userId !== userId && !message.readTime).length

export interface Marker {
  label: string
  msgId: number
}

/** Leads to where the reader stopped, or to who called for them. `below` came while they read. */
export function markerOf(
  { unread = 0, unreadOne, mention, mentionIds }: DialogRecord,
  below: number,
): Marker | undefined {
  const left = unread - below
  if (left <= 0) return undefined
  const first = unreadOne ? { label: `未读消息${left}条`, msgId: unreadOne } : undefined
  const [called] = mentionIds ?? []
  const call = called ? { label: '@我的消息', msgId: called } : undefined
  return mention ? (call ?? first) : (first ?? call)
}

export interface Tab {
  kind: string
  label: string
}

/** The kinds of messages that a conversation has, and the plan or task that it belongs to. */
export function tabsOf(dialog: DialogRecord): Tab[] {
  const { groupType } = dialog
  const tabs: [kind: string, label: string, there: unknown][] = [
    ['', '消息', true],
    ['tag', '标注', dialog.has_tag],
    ['todo', '事项', dialog.has_todo],
    ['image', '图片', dialog.has_image],
    ['file', '文件', dialog.has_file],
    ['link', '链接', dialog.has_link],
    ['plan', '打开计划', groupType === 'plan'],
    ['task', '打开任务', groupType === 'task'],
  ]
  return tabs.filter(([, , there]) => there).map(([kind, label]) => ({ kind, label }))
}

/** The next or the previous of so many hits, each from 1 on; behind the last comes the first. */
export const turnHit = (at: number, step: 1 | -1, count: number) =>
  count ? ((at - 1 + step + count) % count) + 1 : 0
