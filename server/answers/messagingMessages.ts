import '../site/messaging.ts'
import { randomUUID } from 'node:crypto'
import type * as calls from '@/store/modules/plan/api/messages'
import { answers, numberOf, recordsOf, refuse, textOf, whole, type Ask, type ReplyTo } from '../answers.ts'
import { plain } from '../plain.ts'
import { storeFile } from '../site/files.ts'
import { sidesOf } from '../site/mediaSides.ts'
import { findSaid, idOf, named } from '../site/messagingAccess.ts'
import {
  conversationsOf,
  messageOf,
  nextId,
  privateOf,
  botId,
  touch,
  type Conversation,
  type Said,
} from '../site/messagingDialogs.ts'
import { answerFor, speak, tellMembers } from '../site/messagingNews.ts'
import { says, storedText, symbolIn, ticked } from '../site/messagingTexts.ts'
import { timeText } from '../site/time.ts'

/* What people do with messages. */

const idsOf = (value: unknown) => (Array.isArray(value) ? value.map((id) => numberOf(id)) : [])

/** A conversation in which the person may write. */
function writable(ask: Ask, id?: unknown) {
  const conversation = named(ask, id)
  // In a muted conversation the owner can still write.
  if (conversation.isMute && conversation.ownerId !== idOf(ask)) refuse('当前会话已禁言')
  return conversation
}

/** Everybody sees a message as it is now. */
function changed(conversation: Conversation, said: Said) {
  touch(conversation)
  // Each member gets their own rendering, since `messageOf` depends on who is looking.
  tellMembers(conversation, 'update', (member) => messageOf(conversation, said, member))
}

/** Says in the chat what somebody did with a message. */
function announce(
  ask: Ask,
  { conversation, said }: ReturnType<typeof findSaid>,
  type: 'tag' | 'todo' | 'top',
  action: string,
  more: object = {},
) {
  // The altered message goes out before the line that reports it.
  changed(conversation, said)
  const { id, userId, type: kind, msg } = said
  // Repeats the message's main fields inside the line. `more` is spread last, so a caller can add
  // fields such as `userIds` or override one.
  const data = { id, userId, type: kind, msg, dialogId: conversation.id, ...more }
  const line = speak(conversation, idOf(ask), { type, msg: { action, data } })
  // `update` is the altered message and `add` the new line in the chat, both as the asking person
  // sees them.
  return {
    update: messageOf(conversation, said, idOf(ask)),
    add: messageOf(conversation, line, idOf(ask)),
  }
}

function sendText(ask: Ask): ReplyTo<typeof calls.sendText> {
  const conversation = writable(ask)
  const { text, mentions } = storedText(textOf(ask.body.text) || refuse('消息内容不能为空'))
  const msg = { text, ...(ask.body.textType === 'md' && { type: 'md' }) }
  // A mention of 0 calls everybody: with seats 3 and 8 the list becomes 3 and 8, the sender
  // included.
  const called = mentions.includes(0) ? [...conversation.seats.keys()] : mentions
  if (ask.body.updateId) {
    const said = conversation.said.find(({ id }) => id === numberOf(ask.body.updateId))
    // Also catches an id that is not in this conversation, because undefined never equals the
    // person's id.
    if (said?.userId !== idOf(ask)) refuse('只能编辑自己的消息')
    // The old `msg` is spread first, so parts that the edit does not send, such as the quoted
    // message, survive.
    Object.assign(said, { msg: { ...said.msg, ...msg }, mentions: called, modify: 1 })
    changed(conversation, said)
    return messageOf(conversation, said, idOf(ask))
  }
  return post(ask, conversation, { msg, mentions: called })
}

/** Sends something into a conversation, as an answer to a message if one is named. */
function post(ask: Ask, conversation: Conversation, words: Parameters<typeof speak>[2]) {
  const replyId = numberOf(ask.body.replyId)
  const answered = conversation.said.find(({ id }) => id === replyId)
  // The quoted message is stored as it looks now to the sender. If no message matches `replyId`,
  // it stays undefined and the words are sent without a quote.
  const replyData = answered && messageOf(conversation, answered, idOf(ask))
  // `words` comes first, so its `msg` is replaced by the one that carries the quote.
  const said = speak(conversation, idOf(ask), { ...words, replyId, msg: { ...words.msg, replyData } })
  // Runs after `speak`, since it needs the finished message.
  answerFor(conversation, said)
  return messageOf(conversation, said, idOf(ask))
}

const icons = ['doc', 'pdf', 'ppt', 'txt', 'xls', 'zip', 'mp4']

function sendFile(ask: Ask) {
  const [sent] = ask.files
  if (!sent) return refuse('没有收到文件')
  const path = storeFile(sent)
  const ext = path.split('.').at(-1) ?? ''
  const isPicture = /^(jpe?g|png|gif|webp)$/.test(ext)
  // Matching by beginning covers the longer endings: "docx" finds "doc" and "xlsx" finds "xls".
  // Anything else, such as "rar", gets "file".
  const icon = icons.find((name) => ext.startsWith(name)) ?? 'file'
  // A picture serves as its own preview and an mp4 has an empty one; other files show their icon.
  const msg = {
    type: isPicture ? 'img' : 'file',
    name: sent.name,
    size: sent.bytes.length,
    ext,
    path,
    thumb: isPicture ? path : ext === 'mp4' ? '' : `{{RemoteURL}}images/ext/${icon}.png`,
    ...sidesOf(sent.bytes),
  }
  return post(ask, writable(ask), { type: 'file', msg })
}

function forward(ask: Ask) {
  const { said } = findSaid(ask)
  // The quote belongs to the conversation it came from, so it is left out of the copy.
  const { replyData: _, ...msg } = said.msg
  const forwardData = { userId: said.userId, show: numberOf(ask.body.show_source) }
  // All targets are gathered before the first copy is spoken, so one muted conversation refuses
  // the request before anything is sent.
  const targets = [
    ...idsOf(ask.body.dialogids).map((id) => writable(ask, id)),
    ...idsOf(ask.body.userIds).map((id) => privateOf(idOf(ask), id)),
  ]
  if (!targets.length) refuse('请选择转发对话或成员')
  const words = textOf(ask.body.leave_message)
  const msgs = targets.flatMap((conversation) => {
    // `forwardData` is spread over the old content, so a message forwarded a second time names the
    // person whose message was forwarded last.
    const copy = { type: said.type, forwardId: said.id, msg: { ...msg, forwardData } }
    const all = [speak(conversation, idOf(ask), copy)]
    // The accompanying words follow the copy as a message of their own in each target.
    if (words) all.push(speak(conversation, idOf(ask), { msg: { text: `<p>${plain(words)}</p>` } }))
    return all.map((one) => messageOf(conversation, one, idOf(ask)))
  })
  return whole({ code: 200, msg: '转发成功', data: { msgs } })
}

/**
 * Makes the handlers for both tag routes: 1 sets the tag and 0 clears it. The tag lies on the
 * message itself, so it holds for all members.
 */
const toggleTag =
  (tag: number) =>
  (ask: Ask): ReplyTo<typeof calls.markMessage> => {
    const found = findSaid(ask)
    found.said.tag = tag
    return announce(ask, found, 'tag', tag ? 'add' : 'remove')
  }

function setTodo(ask: Ask) {
  const found = findSaid(ask)
  const { conversation, said } = found
  const asked = ask.body.type === 'all' ? [...conversation.seats.keys()] : idsOf(ask.body.userIds)
  if (!asked.length) refuse('选择指定成员')
  const known = said.todos.map(({ userId }) => userId)
  const added = asked.filter((id) => !known.includes(id))
  said.todos.push(...added.map((userId) => ({ id: nextId(), userId, doneTime: '' })))
  // For 'all' the line carries an empty string instead of a list of ids.
  const userIds = ask.body.type === 'all' ? '' : added.join(',')
  const data = announce(ask, found, 'todo', 'add', { userIds })
  return whole({ code: 200, msg: '设置成功', data })
}

function finishTodo(ask: Ask): ReplyTo<typeof calls.finishTodo> {
  const id = numberOf(ask.body.id)
  for (const conversation of conversationsOf(idOf(ask))) {
    const said = conversation.said.find(({ todos }) => todos.some((todo) => todo.id === id))
    const todo = said?.todos.find((one) => one.id === id && one.userId === idOf(ask))
    if (!said || !todo) continue
    todo.doneTime = timeText()
    return { add: announce(ask, { conversation, said }, 'todo', 'done').add }
  }
  return refuse('待办不存在')
}

function react(ask: Ask): ReplyTo<typeof calls.reactTo> {
  const { conversation, said } = findSaid(ask)
  const symbol = symbolIn(textOf(ask.body.symbol))
  const own = said.emoji.find((one) => one.symbol === symbol)
  // A reaction works as a switch: the first use of a symbol creates its entry, a second use by the
  // same person takes them out, and other people are added to it.
  if (!own) said.emoji.push({ symbol, userIds: [idOf(ask)] })
  else if (own.userIds.includes(idOf(ask))) own.userIds = own.userIds.filter((id) => id !== idOf(ask))
  else own.userIds = [...own.userIds, idOf(ask)]
  // Drops symbols nobody uses any more. If person 4 was the only one and reacts again, the list
  // becomes empty and the symbol disappears.
  said.emoji = said.emoji.filter(({ userIds }) => userIds.length)
  changed(conversation, said)
  return messageOf(conversation, said, idOf(ask))
}

function pin(ask: Ask): ReplyTo<typeof calls.pinMessage> {
  const found = findSaid(ask)
  const { conversation, said } = found
  // Must be read before the assignment below. Pinning the pinned message takes it off; pinning
  // another replaces it, as a conversation holds one pin.
  const isPinned = conversation.topMsgId === said.id
  Object.assign(conversation, {
    topMsgId: isPinned ? 0 : said.id,
    topUserId: isPinned ? 0 : idOf(ask),
  })
  const { topMsgId, topUserId } = conversation
  const { add } = announce(ask, found, 'top', isPinned ? 'remove' : 'add')
  tellMembers(conversation, 'updateTopMsg', () => ({ dialogId: conversation.id, topMsgId, topUserId }))
  return { update: { topMsgId, topUserId }, add }
}

/**
 * What `msg` holds for a vote: each entry of `votes` is one person's ballot with the choices made,
 * and `state` is 1 while the vote is open and 0 once finished.
 */
interface Vote {
  uuid: string
  userId: number
  votes: { userId: number; votes: number[] }[]
  state: number
}

function vote(ask: Ask): ReplyTo<typeof calls.castVote> {
  const { uuid, type, vote: one, voteMulti, text, list, multiple, anonymous } = ask.body
  const conversation = writable(ask)
  // Without a uuid the request starts a new vote, open and with no ballots.
  if (!uuid) {
    const msg = {
      uuid: randomUUID(),
      userId: idOf(ask),
      text,
      list,
      multiple,
      anonymous,
      votes: [],
      state: 1,
    }
    return post(ask, conversation, { type: 'vote', msg })
  }
  // A vote can stand in the chat more than once, because 'again' posts it anew under the same
  // uuid.
  const all = conversation.said.filter(({ type, msg }) => type === 'vote' && msg.uuid === uuid)
  const latest = all.at(-1) ?? refuse('投票不存在')
  const msg = latest.msg as unknown as Vote
  // Comes before the state check, so a finished vote can be shown again too, with its ballots and
  // state.
  if (type === 'again') return [post(ask, conversation, { type: 'vote', msg: { ...latest.msg } })]
  if (msg.state !== 1) refuse('投票已结束')
  // Joins both ways of choosing: `voteMulti` of 1 and 2 gives 1, 2, while a single 3 gives just 3.
  const votes = [...idsOf(voteMulti), ...(one ? [numberOf(one)] : [])]
  const next = type === 'finish' ? { state: 0 } : { votes: [...msg.votes, { userId: idOf(ask), votes }] }
  // All messages of the vote receive the same ballots and state, so it does not matter which one
  // people look at.
  return all.map((said) => {
    said.msg = { ...said.msg, ...next }
    changed(conversation, said)
    return messageOf(conversation, said, idOf(ask))
  })
}

function wordChain(ask: Ask): ReplyTo<typeof calls.sendWordChain> {
  const { text, list, uuid } = ask.body
  const conversation = writable(ask)
  // A chain continues when its uuid is already known here; each addition is a new message carrying
  // the list as sent.
  const first = conversation.said.find(({ type, msg }) => type === 'word-chain' && uuid && msg.uuid === uuid)
  // `createid` stays with whoever started the chain, while `userId` is the person adding to it
  // now.
  const createid = first ? first.msg.createid : idOf(ask)
  const msg = { uuid: uuid || randomUUID(), text, list: recordsOf(list), createid, userId: idOf(ask) }
  return post(ask, conversation, { type: 'word-chain', msg })
}

export default answers({
  'POST /api/dialog/msg/sendtext': sendText,
  'POST /api/dialog/msg/sendfile': sendFile,
  'POST /api/dialog/msg/sendanon': (ask) => {
    const text = textOf(ask.body.text).trim() || refuse('请输入消息内容')
    // The message is spoken by the bot in its private conversation with the receiver, so the
    // sender's id does not go into it.
    const chat = privateOf(botId, numberOf(ask.body.userId))
    speak(chat, botId, { msg: { text: `<p>匿名消息：${plain(text)}</p>` } })
    return whole({ code: 200, msg: '匿名消息已发送', data: null })
  },
  'POST /api/dialog/msg/one': (ask): ReplyTo<typeof calls.messageOne> => {
    const { conversation, said } = findSaid(ask)
    return messageOf(conversation, said, idOf(ask))
  },
  'POST /api/dialog/msg/forward': forward,
  'POST /api/dialog/msg/tag': toggleTag(1),
  'POST /api/dialog/msg/cancelTag': toggleTag(0),
  'POST /api/dialog/msg/todo': setTodo,
  'POST /api/dialog/msg/cancelTodo': (ask) => {
    const found = findSaid(ask)
    found.said.todos = []
    return whole({ code: 200, msg: '待办已取消', data: announce(ask, found, 'todo', 'remove') })
  },
  'POST /api/dialog/msg/done': finishTodo,
  'POST /api/dialog/msg/todolist': (ask): ReplyTo<typeof calls.doersOf> =>
    findSaid(ask).said.todos.map(({ userId, doneTime }) => ({ userId, doneTime })),
  'POST /api/dialog/msg/readlist': (ask): ReplyTo<typeof calls.readersOf> => {
    const { conversation, said } = findSaid(ask)
    // The sender and the bot are not listed as readers. For the others an empty `readTime` means
    // not yet read.
    const others = [...conversation.seats.keys()].filter((id) => id !== said.userId && id !== botId)
    return others.map((userId) => ({ userId, readTime: said.readers.has(userId) ? timeText(said.at) : '' }))
  },
  'POST /api/dialog/msg/emoji': react,
  'POST /api/dialog/msg/top': pin,
  'POST /api/dialog/msg/checked': (ask): ReplyTo<typeof calls.tickEntry> => {
    const { conversation, said } = findSaid(ask)
    // Ticking rewrites the stored text, so it is kept to the author of the list.
    if (said.userId !== idOf(ask)) refuse('只能勾选自己的清单')
    const text = ticked(textOf(said.msg.text), numberOf(ask.body.index), Boolean(ask.body.checked))
    said.msg = { ...said.msg, text }
    changed(conversation, said)
    return messageOf(conversation, said, idOf(ask))
  },
  'POST /api/dialog/msg/vote': vote,
  'POST /api/dialog/msg/wordchain': wordChain,
  'POST /api/dialog/msg/search': (ask): ReplyTo<typeof calls.searchMessages> => {
    const key = textOf(ask.body.key).trim().toLowerCase()
    // Looks in `name` as well as `text`, so files are found by their names. The answer holds ids
    // alone.
    const hits = named(ask).said.filter(({ msg }) => says(msg.text, key) || says(msg.name, key))
    return { data: hits.map(({ id }) => id) }
  },
})
