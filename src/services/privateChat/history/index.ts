/*
 * What the tables hold, as statements. Everybody who signs in on this phone has tables of their own: one of their
 * conversations, and one for the messages with each person.
 */
import type { Row, Statement, Value } from './sqlite'

/** A conversation. */
export interface ChatListRow {
  id: string
  user_id: string
  user_name: string
  portrait: string
  is_top: number
  /** What the last message says. */
  count: string
  /** How many messages nobody has read, as a text. */
  message: string
  /** When somebody last said something: "Y-m-d H:i:s" in UTC. */
  modifiedTime: string
  /** Of the last message; none before the first. */
  msgType: ChatMessageRow['msgType'] | null
}

export type Kind = 'TEXT' | 'IMAGE' | 'QRCODE_LINK' | 'ALERT'

/** A message. */
export interface ChatMessageRow {
  id: string
  /** "1" came from the other, "2" was sent, "3" is a notice of the service. */
  msgType: '1' | '2' | '3'
  type: Kind
  content: string
  /** "error" until the service has taken it. */
  sendtype: string
  name: string
  portrait: string
  time: number
  /** Its place: what was written later is greater. */
  place: number
}

export type NewMessage = Omit<ChatMessageRow, 'place'>
export interface Peer {
  id: string
  name: string
  avater?: string | null
}

const quoted = (table: string) => `"${table.replaceAll('"', '""')}"`
const listOf = (own: string) => quoted(`list${own}`)
/** A mark between the ids, or one person could read the messages of another. */
const messagesOf = (own: string, peer: string) => quoted(`a${own}:${peer}`)

const spare = 'standby1 TEXT, standby2 TEXT, standby3 TEXT'
const createList = (own: string): Statement => ({
  sql: `CREATE TABLE IF NOT EXISTS ${listOf(own)} (id TEXT PRIMARY KEY, time TEXT, portrait VARCHAR, user_id TEXT,
    user_name TEXT, is_top INTEGER, count TEXT, is_unread INTEGER, message TEXT,
    modifiedTime TIMESTAMP DEFAULT CURRENT_TIMESTAMP, msgType TEXT, ${spare})`,
})
const createMessages = (own: string, peer: string): Statement => ({
  sql: `CREATE TABLE IF NOT EXISTS ${messagesOf(own, peer)} (id TEXT PRIMARY KEY, msgType TEXT, content TEXT,
    sendtype TEXT, name TEXT, portrait VARCHAR, sendID INTEGER, type INTEGER,
    time TIMESTAMP DEFAULT CURRENT_TIMESTAMP, ${spare})`,
})

/** Makes sure that a conversation is in the list. It may have been opened before the other's picture was known. */
export const ensure = (own: string, peer: Peer): Statement[] => [
  createList(own),
  createMessages(own, peer.id),
  {
    sql: `INSERT INTO ${listOf(own)} (id, user_id, user_name, is_top, is_unread, message, portrait, count)
      SELECT lower(hex(randomblob(8))), ?1, ?2, 0, 0, '0', ?3, ''
      WHERE NOT EXISTS (SELECT 1 FROM ${listOf(own)} WHERE user_id = ?1)`,
    values: [peer.id, peer.name, peer.avater || 'undefined'],
  },
  {
    sql: `UPDATE ${listOf(own)} SET portrait = ?2 WHERE user_id = ?1 AND portrait = 'undefined' AND ?2 <> ''`,
    values: [peer.id, peer.avater ?? ''],
  },
]

export const previewOf = ({ type, content }: Pick<NewMessage, 'type' | 'content'>) =>
  ({ TEXT: content, IMAGE: '[图片]', QRCODE_LINK: '[邀请]', ALERT: '' })[type]

const insert = (own: string, peer: string, message: NewMessage): Statement => {
  const { id, msgType, content, sendtype, name, portrait, type, time } = message
  return {
    sql: `INSERT OR IGNORE INTO ${messagesOf(own, peer)} (id, msgType, content, sendtype, name, portrait, type, time)
      VALUES (?, ?, ?, ?, ?, ?, ?, ?)`,
    values: [id, msgType, content, sendtype, name, portrait, type, time],
  }
}

/** Follows an insert: a message that was there already changes nothing. */
const noteLast = (own: string, peer: string, message: NewMessage, unread: number): Statement => ({
  sql: `UPDATE ${listOf(own)} SET count = ?, msgType = ?, modifiedTime = CURRENT_TIMESTAMP,
      message = CAST(CAST(message AS INTEGER) + ? AS TEXT)
    WHERE user_id = ? AND changes() > 0`,
  values: [previewOf(message), message.msgType, unread, peer],
})

/** What somebody is called, and how they look, is what their last message says. */
const renamePeer = (own: string, peer: string, { name, portrait }: NewMessage): Statement => ({
  sql: `UPDATE ${listOf(own)} SET user_name = ?2, portrait = CASE ?3 WHEN 'undefined' THEN portrait ELSE ?3 END
    WHERE user_id = ?1 AND ?2 NOT IN ('', 'undefined')`,
  values: [peer, name, portrait],
})

/** A message that came. The service may send it again until it knows that it is stored. */
export const received = (own: string, peer: Peer, message: NewMessage): Statement[] => [
  ...ensure(own, peer),
  insert(own, peer.id, message),
  noteLast(own, peer.id, message, 1),
  renamePeer(own, peer.id, message),
]

/** Who the other is: the last two statements find them in the list or, when they were taken out of it, by their words. */
export const peer = (own: string, id: string): Statement[] => [
  createList(own),
  createMessages(own, id),
  { sql: `SELECT user_name AS name, portrait FROM ${listOf(own)} WHERE user_id = ?`, values: [id] },
  {
    sql: `SELECT name, portrait FROM ${messagesOf(own, id)} WHERE msgType = '1' AND name <> 'undefined'
      ORDER BY rowid DESC LIMIT 1`,
  },
]
export const asPeer = (id: string, { name, portrait }: Row): Peer => ({
  id,
  name: String(name),
  avater: portrait === 'undefined' ? '' : String(portrait),
})

/**
 * A message that is about to be sent: it stands as failed until the service has taken it. One that is sent again keeps
 * its id, by which the service knows it, and moves to the end.
 */
export const written = (own: string, peer: Peer, message: NewMessage): Statement[] => [
  ...ensure(own, peer),
  { sql: `DELETE FROM ${messagesOf(own, peer.id)} WHERE id = ?`, values: [message.id] },
  insert(own, peer.id, message),
  noteLast(own, peer.id, message, 0),
]

export const delivered = (
  own: string,
  peer: string,
  id: string,
  sent: { content: string; time: number },
) => ({
  sql: `UPDATE ${messagesOf(own, peer)} SET sendtype = 'undefined', content = ?, time = ? WHERE id = ?`,
  values: [sent.content, sent.time, id],
})

const columns = 'rowid AS place, id, msgType, content, sendtype, name, portrait, type, time'

/** The messages before one, or the latest: the newest first. */
export const before = (own: string, peer: string, place: number, most: number): Statement => ({
  sql: `SELECT ${columns} FROM ${messagesOf(own, peer)} WHERE rowid < ? ORDER BY rowid DESC LIMIT ?`,
  values: [place, most],
})
/** All messages after one. */
export const after = (own: string, peer: string, place: number): Statement => ({
  sql: `SELECT ${columns} FROM ${messagesOf(own, peer)} WHERE rowid > ? ORDER BY rowid`,
  values: [place],
})

export const conversations = (own: string): Statement[] => [
  createList(own),
  { sql: `SELECT * FROM ${listOf(own)} ORDER BY rowid` },
]

const set =
  (column: 'message' | 'is_top', key: 'user_id' | 'id') => (own: string, of: string, value: Value) => ({
    sql: `UPDATE ${listOf(own)} SET ${column} = ? WHERE ${key} = ?`,
    values: [value, of],
  })
export const setUnread = set('message', 'user_id')
export const setTop = set('is_top', 'id')
/** The messages stay: whoever opens the chat again finds them. */
export const removeConversation = (own: string, id: string): Statement => ({
  sql: `DELETE FROM ${listOf(own)} WHERE id = ?`,
  values: [id],
})

/** The tables of an account, by their names. */
export const tablesOf = (own: string): Statement => ({
  sql: `SELECT name FROM sqlite_master WHERE type = 'table'
    AND (name = 'list' || ?1 OR substr(name, 1, length(?1) + 2) = 'a' || ?1 || ':')`,
  values: [own],
})
/** Also from the file, which otherwise keeps the words until others take their place. */
export const drop = (tables: readonly Row[]): Statement[] => [
  { sql: 'PRAGMA secure_delete = ON' },
  ...tables.map(({ name }) => ({ sql: `DROP TABLE ${quoted(String(name))}` })),
]

export const asMessages = (rows: readonly Row[]) => rows as unknown as ChatMessageRow[]
export const asConversations = (rows: readonly Row[]) => rows as unknown as ChatListRow[]

export interface News {
  /** How many messages nobody has read. */
  unread: number
  /** With whom the last words were exchanged, and whose they were. */
  latest?: { name: string; isOwn: boolean }
}

export function newsIn(rows: readonly ChatListRow[]): News {
  // A chat that was only opened has no last words. Of those in the same second, one is as good as the other.
  const said = rows.filter(({ msgType }) => msgType)
  const latest = said.reduce<ChatListRow | undefined>(
    (last, row) => (last && last.modifiedTime > row.modifiedTime ? last : row),
    undefined,
  )
  return {
    unread: rows.reduce((sum, { message }) => sum + Number(message), 0),
    latest: latest && { name: latest.user_name, isOwn: latest.msgType === '2' },
  }
}
