import '../site/messaging.ts'
import type * as dialogCalls from '@/store/modules/plan/api/dialogs'
import type * as messageCalls from '@/store/modules/plan/api/messages'
import { answers, events, numberOf, refuse, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { findSaid, idOf, named } from '../site/messagingAccess.ts'
import {
  changedSince,
  conversations,
  conversationsOf,
  countsOf,
  dialogOf,
  leftSince,
  messageOf,
  privateOf,
  todosOf,
  touch,
  type Conversation,
  type Said,
} from '../site/messagingDialogs.ts'
import { readBy, withdraw } from '../site/messagingNews.ts'
import { stampsOf } from '../site/messagingSync.ts'
import { streamOf } from '../site/messagingStreams.ts'
import { timeText } from '../site/time.ts'

function placeIn(ask: Ask) {
  // Seats are keyed by person id, so a missing key means the person is not a member, and `refuse`
  // stands in for a seat.
  const conversation = named(ask)
  return { conversation, place: conversation.seats.get(idOf(ask)) ?? refuse('您不在该会话中') }
}

/** Changes how a member keeps a conversation and answers with it. */
const keeping =
  (change: (place: ReturnType<typeof placeIn>['place'], ask: Ask) => void) =>
  (ask: Ask): ReplyTo<typeof dialogCalls.togglePinned> => {
    const { conversation, place } = placeIn(ask)
    // The change comes first because the answer built below has to show it already.
    change(place, ask)
    touch(conversation, idOf(ask))
    return dialogOf(conversation, idOf(ask))
  }

function listDialogs(ask: Ask): ReplyTo<typeof dialogCalls.dialogList> {
  const me = idOf(ask)
  // Changed and deleted conversations are tracked by two separate stamps from the client's
  // timerange.
  const [updated, deleted] = stampsOf(ask.body.timerange)
  // Paging works on what is left after this filter, so `total` and `pages` count changed
  // conversations, not all that the person has.
  const rows = conversationsOf(me).filter((one) => changedSince(one, me, updated))
  const current = numberOf(ask.body.current, 1)
  const size = numberOf(ask.body.size, 20)
  // Page 2 with size 20 takes rows 20 to 39, and 45 rows make 3 pages. The ids of conversations
  // left since then go out with page 1 alone; on later pages the spread of `false` adds nothing.
  return {
    records: rows.slice((current - 1) * size, current * size).map((one) => dialogOf(one, me)),
    total: rows.length,
    current,
    pages: Math.ceil(rows.length / size),
    ...(current === 1 && { current_page: 1, deleted_id: leftSince(me, deleted) }),
  }
}

const kinds: Record<string, (said: Said) => unknown> = {
  tag: ({ tag }) => tag,
  todo: ({ todos }) => todos.length,
  link: ({ msg }) => /https?:\/\//.test(JSON.stringify(msg)),
}

/** The page of messages before, after or around one, which may have been withdrawn; without one, the newest. */
function pageOfMessages(all: readonly Said[], { prevId, nextId, positionId, size }: Ask['body']) {
  const count = numberOf(size, 25)
  // The named message is part of the page: with ids 1 to 100, `prevId` 50 and size 25 this gives
  // 26 to 50.
  if (prevId) return all.filter(({ id }) => id <= numberOf(prevId)).slice(-count)
  const from = (first: unknown) => all.filter(({ id }) => id >= numberOf(first))
  // Going forward also includes the named message: `nextId` 50 and size 25 give 50 to 74.
  if (nextId) return from(nextId).slice(0, count)
  if (positionId) {
    // Finds the place by counting what lies from the id on, so the message itself need not exist.
    // With ids 10, 20, 30, 40 and position 25, two remain, and `at` is 4 - 2 = 2, the index of 30.
    // This needs the list to be in rising id order.
    const at = all.length - from(positionId).length
    // Half a page goes before the place, 12 messages for a size of 25. Near the start the lower
    // bound of 0 matters, since a negative start would make `slice` count from the end.
    return all.slice(Math.max(0, at - Math.floor(count / 2))).slice(0, count)
  }
  return all.slice(-count)
}

function listMessages(ask: Ask): ReplyTo<typeof messageCalls.messageList> {
  const me = idOf(ask)
  const conversation = named(ask)
  const thread = numberOf(ask.body.msgId)
  const kind = textOf(ask.body.msgType)
  // An empty kind lets all messages through; a kind without its own test is compared with `mtype`.
  const isOfKind = kinds[kind] ?? ((said: Said) => !kind || said.mtype === kind)
  const all = conversation.said.filter((said) => isOfKind(said) && (!thread || said.replyId === thread))
  // The pinned message is sought in the whole conversation rather than in `all`, so a filter or
  // thread does not hide it.
  const top = conversation.said.find(({ id }) => id === conversation.topMsgId)
  return {
    list: pageOfMessages(all, ask.body).map((said) => messageOf(conversation, said, me, all)),
    time: Math.floor(Date.now() / 1000),
    dialog: dialogOf(conversation, me),
    todo: todosOf(conversation, me),
    top: top ? messageOf(conversation, top, me) : null,
  }
}

function latest(ask: Ask): ReplyTo<typeof messageCalls.latestMessages> {
  const me = idOf(ask)
  const asked = Array.isArray(ask.body.dialogs)
    ? (ask.body.dialogs as { id: unknown; latestId: unknown }[])
    : []
  const data = asked.flatMap(({ id, latestId }) => {
    const conversation = conversations.get(numberOf(id))
    // A conversation that is gone, or in which the person has no seat, adds nothing, and the
    // others are still answered.
    if (!conversation?.seats.has(me)) return []
    const newer = conversation.said.filter((said) => said.id > numberOf(latestId))
    // With 40 newer messages and a take of 25, the newest 25 are sent and the oldest 15 are left
    // out.
    return newer.slice(-numberOf(ask.body.take, 25)).map((said) => messageOf(conversation, said, me))
  })
  return { data }
}

function markRead(ask: Ask): ReplyTo<typeof messageCalls.reportRead> {
  const me = idOf(ask)
  const reports = Array.isArray(ask.body.id) ? (ask.body.id as { id: unknown; dialogId: unknown }[]) : []
  // Several reports may concern one conversation; the set makes it appear once in the answer, with
  // counts taken after all reports are handled.
  const changed = new Set<Conversation>()
  for (const { id, dialogId } of reports) {
    const first = numberOf(id)
    // The conversation is found by the message id among the person's own, so `dialogId` serves
    // just as a flag for how far the report reaches. A report whose message is not found is
    // skipped.
    const conversation = conversationsOf(me).find(({ said }) => said.some((one) => one.id === first))
    if (!conversation) continue
    // A report with its conversation is for all that was said from there on.
    const read = conversation.said.filter(
      (said) => said.id === first || (numberOf(dialogId) && said.id > first),
    )
    readBy(conversation, me, read)
    changed.add(conversation)
  }
  return [...changed].map((conversation) => countsOf(conversation, me))
}

export default answers({
  'POST /api/dialog/list': listDialogs,
  'POST /api/dialog/one': (ask): ReplyTo<typeof dialogCalls.dialogOne> => dialogOf(named(ask), idOf(ask)),
  'POST /api/dialog/beyond': (): ReplyTo<typeof dialogCalls.dialogsBeyond> => [],
  'POST /api/dialog/open/user': (ask): ReplyTo<typeof dialogCalls.dialogWith> =>
    dialogOf(privateOf(idOf(ask), numberOf(ask.body.userId)), idOf(ask)),
  'POST /api/dialog/todo': (ask): ReplyTo<typeof messageCalls.todoList> => {
    const all = numberOf(ask.body.dialogId) ? [named(ask)] : conversationsOf(idOf(ask))
    return all.flatMap((conversation) => todosOf(conversation, idOf(ask)))
  },

  'POST /api/dialog/top': keeping((place) => (place.topTime = place.topTime ? '' : timeText())),
  'POST /api/dialog/hide': keeping((place) => (place.hide = 1)),
  'POST /api/dialog/msg/silence': keeping((place, { body }) => (place.silence = body.type === 'set' ? 1 : 0)),
  'POST /api/dialog/msg/color': keeping((place, { body }) => (place.color = textOf(body.color))),
  'POST /api/dialog/msg/mark': (ask): ReplyTo<typeof dialogCalls.markDialog> => {
    const { conversation, place } = placeIn(ask)
    const from = numberOf(ask.body.after_msgId)
    // Reading covers the message named by `after_msgId` itself and those after it.
    if (ask.body.type === 'read')
      readBy(
        conversation,
        idOf(ask),
        conversation.said.filter(({ id }) => id >= from),
      )
    // The unread mark is a flag on the seat, apart from which messages were read. Any type other
    // than 'unread' clears it.
    place.markUnread = ask.body.type === 'unread' ? 1 : 0
    touch(conversation, idOf(ask))
    return dialogOf(conversation, idOf(ask))
  },

  'POST /api/dialog/msg/list': listMessages,
  'POST /api/dialog/msg/latest': latest,
  'POST /api/dialog/msg/read': markRead,
  'POST /api/dialog/msg/unread': (ask): ReplyTo<typeof dialogCalls.dialogCounts> =>
    countsOf(named(ask), idOf(ask)),
  'POST /api/dialog/msg/dot': (ask): ReplyTo<typeof messageCalls.reportDot> =>
    dialogOf(findSaid(ask).conversation, idOf(ask)),
  'POST /api/dialog/msg/topinfo': (ask): ReplyTo<typeof messageCalls.pinnedMessage> => {
    const conversation = named(ask)
    const top = conversation.said.find(({ id }) => id === conversation.topMsgId)
    // Null answers both for a conversation with nothing pinned and for a pinned id that is no
    // longer among its messages.
    return top ? messageOf(conversation, top, idOf(ask)) : null
  },
  'GET /api/dialog/msg/stream/:id': ({ params }) => events(streamOf(numberOf(params.id))),
  'POST /api/dialog/msg/withdraw': (ask) => {
    const { conversation, said } = findSaid(ask)
    // The check stands before `withdraw`, so somebody else's message stays untouched.
    if (said.userId !== idOf(ask)) refuse('只能撤回自己的消息')
    withdraw(conversation, said)
  },
})
