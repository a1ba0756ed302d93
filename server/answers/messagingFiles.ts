/*
 * Keeps a tree of files and folders that people can list, search, change, share and download.
 * Requests about a single entry mostly go through `entryIn`, which looks it up and checks the
 * person's right; `folderIn` and `ownIn` build on it for target folders and for owners. The
 * entries sit in the shared `entries` map and point to their folder by `pid`, where 0 is the top.
 * Handlers change these objects in place, and renaming, removing and sharing also tell the other
 * people concerned.
 */
import '../site/messaging.ts'
import { randomUUID } from 'node:crypto'
import type * as calls from '@/store/modules/plan/api/files'
import { answers, file, numberOf, refuse, textOf, whole, type Ask, type ReplyTo } from '../answers.ts'
import { plain } from '../plain.ts'
import { storeFile } from '../site/files.ts'
import { idOf, named } from '../site/messagingAccess.ts'
import { messageOf, privateOf } from '../site/messagingDialogs.ts'
import {
  childrenOf,
  entries,
  entryOf,
  keepEntry,
  liesIn,
  listFor,
  rightTo,
  type Entry,
} from '../site/messagingFiles.ts'
import { speak, tellPerson } from '../site/messagingNews.ts'
import { personOf } from '../site/people.ts'

/**
 * Anything but an array becomes an empty list, so a handler that loops over the ids then does
 * nothing.
 */
const idsIn = (value: unknown) => (Array.isArray(value) ? value.map((id) => numberOf(id)) : [])
const saying = (msg: string, data: unknown = null) => whole({ code: 200, msg, data })

/** An entry, if the person has this right to it. */
function entryIn(ask: Ask, id: unknown = ask.body.id, right = 0): Entry {
  const entry = entries.get(numberOf(id))
  // Below 0 means no access, 0 allows looking and 1 allows changing.
  const own = rightTo(entry, idOf(ask))
  if (!entry || own < 0) return refuse('文件不存在或已被删除')
  // With the default `right` of 0 anybody who sees the entry passes; a caller that changes
  // something asks for 1, and a person with 0 is then refused.
  return own < right ? refuse('您只能查看这个文件') : entry
}

/** The folder that something is put into; the top is everybody's own. */
const folderIn = (ask: Ask, pid: unknown) => (numberOf(pid) ? entryIn(ask, pid, 1).id : 0)

/**
 * A right to change is not enough here: a member with permission 1 passes `entryIn` but is still
 * refused unless the entry is theirs.
 */
const ownIn = (ask: Ask) => {
  const entry = entryIn(ask)
  return entry.userId === idOf(ask) ? entry : refuse('只有所有者可以共享')
}

/** Everybody else who sees an entry hears what became of it. */
function tellOthers(ask: Ask, entry: Entry, action: 'update' | 'delete') {
  // The set keeps somebody who is both owner and listed in `shares` from hearing twice. Id 0 and
  // the person asking get no message, and the data is shaped anew for each receiver.
  for (const userId of new Set([...entry.shares.keys(), entry.userId]))
    if (userId && userId !== idOf(ask))
      tellPerson(userId, { type: 'file', action, data: entryOf(entry, userId) })
}

/**
 * Checks no right itself, so the caller must have obtained the entry through `entryIn` with right
 * 1.
 */
function remove(ask: Ask, entry: Entry) {
  // Children go first, down to the deepest level; otherwise they would stay behind with a `pid`
  // that leads nowhere. People are told before the entry leaves the map.
  for (const child of childrenOf(entry.id)) remove(ask, child)
  tellOthers(ask, entry, 'delete')
  entries.delete(entry.id)
}

function add(ask: Ask): ReplyTo<typeof calls.nameFile> {
  const { id, pid, type } = ask.body
  const name = textOf(ask.body.name).trim() || refuse('请输入名称')
  // An id turns the request into a rename, for files as well as folders; `type` and `pid` are then
  // ignored.
  if (id) {
    const entry = entryIn(ask, id, 1)
    entry.name = name
    tellOthers(ask, entry, 'update')
    return entryOf(entry, idOf(ask))
  }
  if (type !== 'folder') refuse('只能新建文件夹')
  return entryOf(keepEntry({ name, pid: folderIn(ask, pid), userId: idOf(ask) }), idOf(ask))
}

function move(ask: Ask): ReplyTo<typeof calls.moveFiles> {
  const pid = folderIn(ask, ask.body.pid)
  // All rights are checked before the first `pid` changes, so one refused id leaves everything
  // where it was.
  const moved = idsIn(ask.body.ids).map((id) => entryIn(ask, id, 1))
  const target = entries.get(pid)
  // Without this a folder could end up in a loop cut off from the top: if 5 lies in 3, moving 3
  // into 5 would make each the parent of the other.
  if (target && moved.some((entry) => liesIn(target, entry.id))) refuse('不能移动到自身或其子文件夹内')
  // At the top it would lie among the files of its owner.
  if (!target && moved.some(({ userId }) => userId !== idOf(ask)))
    refuse('只有所有者可以把文件移出共享文件夹')
  for (const entry of moved) entry.pid = pid
  return moved.map((entry) => entryOf(entry, idOf(ask)))
}

function upload(ask: Ask) {
  const [sent] = ask.files
  if (!sent) return refuse('没有收到文件')
  const pid = folderIn(ask, ask.query.pid)
  // Splits at the last dot, so "a.tar.gz" becomes "a.tar" and "gz". If nothing matches, as with
  // "README" or an ending longer than 8 characters, the whole name is kept and the extension is
  // empty.
  const [, name = sent.name, ext = ''] = /^(.*)\.(\w{1,8})$/.exec(sent.name) ?? []
  // Extensions are compared in lower case, as they are stored, while names must match exactly:
  // "a.PDF" meets "a.pdf", but "A.pdf" does not.
  const same = childrenOf(pid).find((one) => one.name === name && one.ext === ext.toLowerCase())
  // Covering swaps the bytes alone, so the entry keeps its id, owner, shares and link.
  if (same && ask.query.cover === '1') same.bytes = sent.bytes
  // Without covering, a second "plan.pdf" is kept as a new entry named "plan(1)" with extension
  // "pdf".
  const entry =
    same && ask.query.cover === '1'
      ? same
      : keepEntry({
          name: same ? `${name}(1)` : name,
          ext: ext.toLowerCase(),
          pid,
          userId: idOf(ask),
          bytes: sent.bytes,
        })
  return entryOf(entry, idOf(ask))
}

function share(ask: Ask) {
  const entry = ownIn(ask)
  const permission = numberOf(ask.body.permission)
  // Entries deeper in the folder that have shares of their own; the entry itself is left out.
  const inside = [...entries.values()].filter(
    (one) => one !== entry && liesIn(one, entry.id) && one.shares.size,
  )
  // Nothing has changed yet at this point, so the client can ask again with `force`, which drops
  // the inner shares.
  if (inside.length && !ask.body.force) refuse('文件夹内已有共享文件夹', -3001)
  for (const one of inside) one.shares.clear()
  // A negative permission takes people off, 0 lets them look, and any other number is stored as 1.
  for (const userId of idsIn(ask.body.userIds)) {
    if (permission < 0) entry.shares.delete(userId)
    else entry.shares.set(userId, permission ? 1 : 0)
    // People taken off are no longer in `shares`, so `tellOthers` below would miss them. They are
    // told here that the entry is gone, with nothing but its id.
    if (userId && permission < 0)
      tellPerson(userId, { type: 'file', action: 'delete', data: { id: entry.id } })
  }
  tellOthers(ask, entry, 'update')
  return saying(permission < 0 ? '已取消共享' : '共享成功', entryOf(entry, idOf(ask)))
}

/**
 * Content types by lower-case extension; an entry with any other extension is sent as a plain byte
 * stream.
 */
const types: Record<string, string> = {
  pdf: 'application/pdf',
  svg: 'image/svg+xml',
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  webp: 'image/webp',
  mp4: 'video/mp4',
  txt: 'text/plain; charset=utf-8',
}

/**
 * The headers stop a browser from guessing another type and, for a file opened as a page such as
 * an SVG, forbid scripts and outside resources; inline styles and `data:` images still work.
 */
const sentAs = ({ ext, bytes }: Entry) =>
  file(types[ext] ?? 'application/octet-stream', bytes, {
    'x-content-type-options': 'nosniff',
    'content-security-policy': "default-src 'none'; style-src 'unsafe-inline'; img-src data:",
  })

/** Sends a copy of a file into chats, as a message of its own. */
function sendFile(ask: Ask) {
  const { name: own, ext, bytes, type } = entryIn(ask, ask.body.fileId)
  // The extension is stored apart from the name, so "plan" and "pdf" are joined to "plan.pdf" for
  // the chat.
  const name = ext ? `${own}.${ext}` : own
  const path = storeFile({ field: '', name, type: '', bytes })
  const isPicture = type === 'picture'
  // A picture is its own preview; other files show an icon named after their extension, or "file"
  // without one.
  const thumb = isPicture ? path : `{{RemoteURL}}images/ext/${ext || 'file'}.png`
  const msg = { type: isPicture ? 'img' : 'file', name, ext, size: bytes.length, path, thumb }
  // All chats are resolved before the first message is spoken, so a refusal here means nobody has
  // received the file yet.
  const targets = [
    ...idsIn(ask.body.dialogIds).map((dialogId) => named(ask, dialogId)),
    ...idsIn(ask.body.userIds).map((userId) => privateOf(idOf(ask), userId)),
  ]
  if (!targets.length) refuse('请选择转发对话或成员')
  const msgs = targets.map((chat) =>
    messageOf(chat, speak(chat, idOf(ask), { type: 'file', msg }), idOf(ask)),
  )
  return saying('发送成功', { msgs })
}

export default answers({
  'POST /api/file/list': (ask): ReplyTo<typeof calls.fileList> => {
    const pid = numberOf(ask.body.pid)
    // Called for its refusal alone; the top has no entry that could be checked.
    if (pid) entryIn(ask, pid)
    return listFor(pid, idOf(ask)).map((entry) => entryOf(entry, idOf(ask)))
  },
  'POST /api/file/search': (ask): ReplyTo<typeof calls.findFiles> => {
    const { key, link } = ask.body
    // The slash before the id matters: an address ending in "/single/file/112" does not match
    // entry 12. Without a link, the key is sought in name and extension together.
    const fits = ({ id, name, ext }: Entry) =>
      link ? textOf(link).endsWith(`/single/file/${id}`) : `${name}.${ext}`.includes(textOf(key))
    return [...entries.values()]
      .filter((entry) => rightTo(entry, idOf(ask)) >= 0 && fits(entry))
      .map((entry) => entryOf(entry, idOf(ask)))
  },
  'POST /api/file/add': add,
  'POST /api/file/copy': (ask): ReplyTo<typeof calls.copyFile> => {
    const { name, ext, pid, bytes } = entryIn(ask)
    const copy = { name: `${name} 副本`, ext, bytes, userId: idOf(ask) }
    // The copy lands beside the original if the person may change that folder, and otherwise at
    // their own top.
    return entryOf(
      keepEntry({ ...copy, pid: rightTo(entries.get(pid), idOf(ask)) === 1 ? pid : 0 }),
      idOf(ask),
    )
  },
  'POST /api/file/move': move,
  'POST /api/file/remove': (ask) => {
    for (const id of idsIn(ask.body.ids)) remove(ask, entryIn(ask, id, 1))
  },
  'POST /api/file/content/upload': upload,
  'GET /api/file/content': (ask) => {
    const entry = entries.get(numberOf(ask.query.id))
    return entry && rightTo(entry, idOf(ask)) >= 0 ? sentAs(entry) : refuse('文件不存在', 404)
  },
  'POST /api/file/share': (ask): ReplyTo<typeof calls.fileMembers> => {
    const { shares } = ownIn(ask)
    // The row id is the person id plus one, so person 7 gets row 8 and person 0 gets row 1.
    return { list: [...shares].map(([userId, permission]) => ({ id: userId + 1, userId, permission })) }
  },
  'POST /api/file/share/update': share,
  'POST /api/file/share/out': (ask) => {
    entryIn(ask).shares.delete(idOf(ask))
    return saying('已退出共享')
  },
  'POST /api/file/link': (ask): ReplyTo<typeof calls.fileLink> => {
    const entry = entryIn(ask)
    // A link stays the same over repeated requests. A refresh replaces it, and since entries are
    // found by their present link, the former address then stops working.
    if (!entry.link || ask.body.refresh === 'yes') entry.link = randomUUID()
    return { url: `${ask.origin}/single/file/shared/${entry.link}` }
  },
  'GET /single/file/shared/:link': ({ params }) => {
    // Here the link itself grants the download and `rightTo` is not asked. Entries that never got
    // a link are passed over.
    const entry = [...entries.values()].find(({ link }) => link && link === params.link)
    return entry ? sentAs(entry) : refuse('链接已失效', 404)
  },
  'GET /single/file/:id': ({ params }) => {
    const entry = entries.get(numberOf(params.id)) ?? refuse('文件不存在', 404)
    const owner = personOf(entry.userId)?.name ?? ''
    // The page names the owner but neither the file nor its contents, which remain behind the
    // rights check of the content route.
    return file('text/html; charset=utf-8', `<p>${plain(owner)}的文件，请在应用内查看。</p>`)
  },
  'POST /api/dialog/msg/sendfileid': sendFile,
})
