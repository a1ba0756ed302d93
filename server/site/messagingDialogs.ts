import { pinyin } from 'pinyin-pro'
import type {
  DialogMessage,
  DialogMessageType,
  DialogRecord,
  MessagePatch,
} from '../../src/store/modules/plan/index.ts'
import { planPerson, personOf } from './people.ts'
import { since } from './messagingSync.ts'
import { timeText } from './time.ts'

/** What was said, as everybody sees it. */
export interface Said {
  id: number
  userId: number
  type: DialogMessageType
  mtype: string
  msg: Record<string, unknown>
  at: number
  replyId: number
  /** The message that it was forwarded from. */
  forwardId: number
  modify: number
  emoji: { symbol: string; userIds: number[] }[]
  /** The server wrote it: a reminder or a report. */
  systemGroup?: number
  systemGroupName?: string
  mentions: number[]
  /** Who has read it; the sender has. */
  readers: Set<number>
  tag: number
  /** Whom it asks for something, and who has done it. */
  todos: { id: number; userId: number; doneTime: string }[]
}

/** How a member keeps a conversation. */
interface Seat {
  silence: number
  hide: number
  color: string
  topTime: string
  markUnread: number
  /** When they came. */
  joined: string
  /** When anything changed for the member, in milliseconds. */
  changed: number
}

export interface Conversation {
  id: number
  type: 'user' | 'group'
  groupType: DialogRecord['groupType']
  name: string
  avatar: string
  /** The peer is a program. */
  bot: number
  ownerId: number
  projectId: string
  /** The plan or task of its group. */
  groupInfo?: {
    id: number
    completeTime: string | null
    deleteTime: string | null
    archivedTime: string | null
  }
  seats: Map<number, Seat>
  said: Said[]
  topMsgId: number
  topUserId: number
  /** Only administrators may write. */
  isMute: boolean
}

export const conversations = new Map<number, Conversation>()
/** Who left which conversation, and when. */
const left: { userId: number; dialogId: number; at: number }[] = []

let lastId = 1000
export const nextId = () => ++lastId

const seat = (): Seat => ({
  silence: 0,
  hide: 0,
  color: '',
  topTime: '',
  markUnread: 0,
  joined: timeText(),
  changed: Date.now(),
})

export type Founding = Partial<Omit<Conversation, 'id' | 'seats' | 'said'>> & { members: readonly number[] }

export function found({ members, ...rest }: Founding): Conversation {
  const conversation: Conversation = {
    id: nextId(),
    type: 'group',
    groupType: 'user',
    name: '',
    avatar: '',
    bot: 0,
    ownerId: 0,
    projectId: '',
    topMsgId: 0,
    topUserId: 0,
    isMute: false,
    ...rest,
    seats: new Map(members.map((userId) => [userId, seat()])),
    said: [],
  }
  conversations.set(conversation.id, conversation)
  return conversation
}

/** Says something in a conversation; `at` puts it into the past. */
export function say(
  conversation: Conversation,
  userId: number,
  words: Partial<Said> & Pick<Said, 'msg'>,
): Said {
  const at = words.at ?? Date.now()
  const said: Said = {
    id: nextId(),
    userId,
    type: 'text',
    mtype: words.type === 'file' && words.msg.type === 'img' ? 'image' : (words.type ?? 'text'),
    replyId: 0,
    forwardId: 0,
    modify: 0,
    emoji: [],
    mentions: [],
    tag: 0,
    todos: [],
    ...words,
    at,
    readers: new Set([userId, ...(words.readers ?? [])]),
  }
  conversation.said.push(said)
  touch(conversation)
  return said
}

/** Notes that a conversation changed, for one member or for all. */
export function touch({ seats }: Conversation, userId?: number) {
  for (const [member, place] of seats) {
    if (userId === undefined || userId === member) place.changed = Math.max(Date.now(), place.changed + 1)
  }
}

/** Gives somebody a seat in a conversation, if they have none. What was said before isn't news to them. */
export function enter({ seats, said }: Conversation, userId: number) {
  if (seats.has(userId)) return
  seats.set(userId, seat())
  for (const { readers } of said) readers.add(userId)
}

export function leave(conversation: Conversation, userId: number) {
  conversation.seats.delete(userId)
  left.push({ userId, dialogId: conversation.id, at: Date.now() })
}

const nameOf = ({ type, name, seats }: Conversation, userId: number) => {
  if (type === 'group') return name
  const peer = [...seats.keys()].find((member) => member !== userId) ?? userId
  return basicOf(peer)?.nickname ?? ''
}

const unreadOf = ({ said }: Conversation, userId: number) =>
  said.filter(({ readers }) => !readers.has(userId))

/** A message as one member sees it, with its neighbours in what is listed. */
export function messageOf(
  conversation: Conversation,
  said: Said,
  userId: number,
  listed: readonly Said[] = conversation.said,
): DialogMessage {
  const { said: all, seats } = conversation
  const at = listed.indexOf(said)
  const { readers, mentions, todos, at: time, ...rest } = said
  // A program reads nothing.
  const others = [...seats.keys()].filter((id) => id !== said.userId && id !== botId).length
  const fields = {
    ...rest,
    dialogId: conversation.id,
    createTime: timeText(time),
    readTime: readers.has(userId) ? timeText(time) : null,
    replyNum: all.filter(({ replyId }) => replyId === said.id).length,
    todo: todos.length ? 1 : 0,
    topTime: conversation.topMsgId === said.id ? timeText(time) : null,
    link: /https?:\/\//.test(JSON.stringify(said.msg)) ? 1 : 0,
    dot: 0,
    send: others,
    percentage: others ? Math.round(((readers.size - 1) / others) * 100) : 100,
    prevId: listed[at - 1]?.id ?? 0,
    nextId: listed[at + 1]?.id ?? 0,
    mention: mentions.includes(userId) ? 1 : 0,
    userMs: seats.get(userId)?.changed ?? 0,
  } satisfies MessagePatch
  // Whoever says something gives the `msg` that belongs to its type.
  return fields as DialogMessage
}

/** The counts of a conversation for one member. */
export function countsOf(conversation: Conversation, userId: number) {
  const unread = unreadOf(conversation, userId)
  const mentionIds = unread.filter(({ mentions }) => mentions.includes(userId)).map(({ id }) => id)
  const { markUnread = 0, changed = 0 } = conversation.seats.get(userId) ?? {}
  return {
    id: conversation.id,
    unread: unread.length,
    unreadOne: unread[0]?.id ?? 0,
    mention: mentionIds.length,
    mentionIds,
    markUnread,
    userMs: changed,
  }
}

export const todosOf = (conversation: Conversation, userId: number) =>
  conversation.said.flatMap((said) =>
    said.todos
      .filter((todo) => todo.userId === userId && !todo.doneTime)
      .map(({ id, doneTime }) => ({
        id,
        dialogId: conversation.id,
        msgId: said.id,
        msgData: messageOf(conversation, said, userId),
        userId,
        doneTime,
      })),
  )

/** A conversation as one member's list shows it. */
export function dialogOf(conversation: Conversation, userId: number): DialogRecord {
  const { seats, said, isMute, ...rest } = conversation
  const last = said.at(-1)
  const name = nameOf(conversation, userId)
  const kinds = new Set(said.map(({ mtype }) => mtype))
  const { changed: _, joined: __, ...place } = seats.get(userId) ?? seat()
  const peer = [...seats.keys()].find((member) => member !== userId) ?? userId
  return {
    ...rest,
    ...place,
    ...countsOf(conversation, userId),
    name,
    pinyin: pinyin(name, { toneType: 'none', separator: '' }),
    dialogUser: conversation.type === 'user' ? { userId: peer } : null,
    linkId: conversation.groupType === 'task' ? conversation.groupInfo?.id : undefined,
    people: seats.size,
    dialog_mute: isMute ? 'close' : 'open',
    dialogDelete: seats.has(userId) ? 0 : 1,
    todoNum: todosOf(conversation, userId).length,
    lastMsg: last ? messageOf(conversation, last, userId) : null,
    lastTime: last ? timeText(last.at) : null,
    has_tag: said.some(({ tag }) => tag),
    has_todo: said.some(({ todos }) => todos.length),
    has_image: kinds.has('image'),
    has_file: kinds.has('file'),
    has_link: said.some(({ msg }) => /https?:\/\//.test(JSON.stringify(msg))),
  }
}

const lastTime = ({ said }: Conversation) => said.at(-1)?.at ?? 0

/** Somebody's conversations, the latest first. */
export const conversationsOf = (userId: number) =>
  [...conversations.values()]
    .filter(({ seats }) => seats.has(userId))
    .sort((a, b) => lastTime(b) - lastTime(a))

export const changedSince = (conversation: Conversation, userId: number, stamp: number) =>
  since(conversation.seats.get(userId)?.changed ?? 0, stamp)

export const leftSince = (userId: number, stamp: number) =>
  stamp
    ? left.filter((one) => one.userId === userId && since(one.at, stamp)).map(({ dialogId }) => dialogId)
    : []

/** The one-to-one conversation of two people. */
export const privateOf = (one: number, other: number) =>
  [...conversations.values()].find(
    ({ type, seats }) =>
      type === 'user' && seats.size === (one === other ? 1 : 2) && seats.has(one) && seats.has(other),
  ) ?? found({ type: 'user', members: [one, other] })

/** The assistant that answers in the chat; it has no place among the people. */
export const botId = 9001
export const bot = {
  userId: botId,
  nickname: '工地小助手',
  userimg: '',
  email: '',
  online: true,
  bot: 1,
  disableTime: null,
  deleteTime: null,
}
export const botSettings = { clear_day: 30, webhook_url: '' }

export const basicOf = (userId: number) => {
  const person = personOf(userId)
  return userId === botId ? bot : person && planPerson(person)
}
