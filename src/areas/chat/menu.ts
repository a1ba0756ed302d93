import { foldedText } from '@/components/chat/Folded/index.vue'
import { formatMsgBasic, thumbRestore } from '@/functions/addresses'
import { withoutMarks } from '@/functions/markdown'
import type { DialogMessage, DialogRecord } from '@/store/modules/plan'
import { isSet } from '@/store/modules/plan/records'
import { fromMarkup, isPlain } from './markup'

/* What a held press on a message offers, and the menu of a chat. */

export type Operation = 'reply' | 'update' | 'forward' | 'withdraw' | 'tag' | 'todo' | 'top'

export interface Entry<T extends string = string> {
  type: T
  label: string
}

const entries = <T extends string>(rows: readonly [type: T, label: string, shown: unknown][]): Entry<T>[] =>
  rows.filter(([, , shown]) => shown).map(([type, label]) => ({ type, label }))

const canForward = ({ type, msg }: DialogMessage) =>
  type !== 'word-chain' && type !== 'vote' && !(type === 'text' && 'approve_type' in msg && msg.approve_type)

/** A box of plain text would flatten lists and tables. */
const canEdit = (message: DialogMessage) =>
  message.type === 'text' && (message.msg.type === 'md' || isPlain(message.msg.text ?? ''))

/** The operations on a message; none while it is under way. */
export function operationsOf(
  message: DialogMessage,
  { userId, msgId, topMsgId, isMute }: { userId: number; msgId: number; topMsgId?: number; isMute?: boolean },
): Entry<Operation>[] {
  if (!message.createTime) return []
  const isOwn = message.userId === userId
  return entries([
    ['reply', '回复', !msgId && !isMute],
    ['update', '编辑', isOwn && !isMute && canEdit(message)],
    ['forward', '转发', canForward(message)],
    ['withdraw', '撤回', isOwn],
    ['tag', isSet(message.tag) ? '取消标注' : '标注', true],
    ['todo', isSet(message.todo) ? '取消待办' : '设待办', true],
    ['top', topMsgId === message.id ? '取消置顶' : '置顶', true],
  ])
}

export type Copy =
  | { type: 'link' | 'selected' | 'text' | 'picture'; label: string; value: string }
  | { type: 'file'; label: string; link: string }

/** The words of a message as they stand there, and of a folded one also those that don't. */
function wordsOf({ msg: { text = '', type } }: DialogMessage<'text'>, body: HTMLElement) {
  if (foldedText(text) === text) return body.innerText
  return type === 'md' ? withoutMarks(text) : fromMarkup(text).text
}

/** What can be copied or saved where the finger is. */
export function copiesOf(message: DialogMessage, pressed: Element | null, selected = ''): Copy[] {
  const copies: Copy[] = []
  const link = pressed?.closest('a')
  if (link?.matches('.mention.file')) copies.push({ type: 'file', label: '显示文件', link: link.href })
  if (link) copies.push({ type: 'link', label: '复制链接', value: link.href })
  if (message.type !== 'text') return copies
  if (pressed instanceof HTMLImageElement)
    copies.push({ type: 'picture', label: '下载图片', value: thumbRestore(formatMsgBasic(pressed.src)) })
  if (selected) copies.push({ type: 'selected', label: '复制选择', value: selected })
  const body = pressed?.closest<HTMLElement>('.text')
  const text = body ? wordsOf(message, body) : ''
  const value = text.replace(/\n\n+/g, '\n').trim()
  const label = selected ? '复制全部' : copies.length ? '复制文本' : '复制'
  if (value) copies.push({ type: 'text', label, value })
  return copies
}

export type Command =
  'searchMsg' | 'modify' | 'openCreate' | 'groupInfo' | 'report' | 'transfer' | 'exit' | 'disband'

/** The menu of a chat for one of its people. */
export function commandsOf(
  { type, groupType, bot, ownerId, dialogUser }: DialogRecord,
  { userId, isAdmin }: { userId: number; isAdmin: boolean },
): Entry<Command>[] {
  const isGroup = type === 'group'
  const isOwner = ownerId === userId
  const isPersonal = groupType === 'user'
  const managesBot = Boolean(bot) && (dialogUser?.userId === userId || isAdmin)
  const managesAll = isGroup && !isOwner && groupType === 'all' && isAdmin
  return entries([
    ['searchMsg', '搜索消息', true],
    ['modify', '修改资料', (!isGroup && managesBot) || managesAll],
    ['openCreate', '创建群组', !isGroup && isPersonal],
    ['groupInfo', '群组设置', isGroup && isOwner],
    ['report', '举报/反馈', !bot],
    ['transfer', '转让群主', isGroup && isOwner && isPersonal],
    ['exit', '退出群组', isGroup && !isOwner],
    ['disband', '解散群组', isGroup && isOwner && isPersonal],
  ])
}
