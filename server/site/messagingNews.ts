import { randomUUID } from 'node:crypto'
import { sockets, type Frame } from '../planSocket.ts'
import {
  basicOf,
  botId,
  dialogOf,
  enter,
  leave,
  messageOf,
  say,
  touch,
  type Conversation,
  type Said,
} from './messagingDialogs.ts'
import type { Plan } from './messagingPlans.ts'
import { beginStream } from './messagingStreams.ts'
import { notePresence, personOf, type Person } from './people.ts'

/* Whatever changes is told at once to everybody whom it concerns. */

export function tellPerson(userId: number, frame: Frame) {
  const person = personOf(userId)
  if (person) sockets.tell(person, frame)
}

function tellPresence(person: Person, online: boolean) {
  notePresence(person, online)
  sockets.tellAll({ type: 'line', data: { userId: Number(person.id), online } })
}

sockets.listen({
  open: ({ person }) => tellPresence(person, true),
  close: ({ person }) => sockets.isOnline(person) || tellPresence(person, false),
})

/** Tells each member of a conversation, in the form that is theirs. */
export function tellMembers({ seats }: Conversation, mode: string, dataFor: (userId: number) => unknown) {
  for (const [userId, { silence }] of seats)
    tellPerson(userId, { type: 'dialog', mode, msgId: randomUUID(), silence, data: dataFor(userId) })
}

/** Tells everybody on a plan but the one who changed it. */
export function tellPlan(
  plan: Plan,
  type: 'plan' | 'planColumn' | 'planTask',
  action: string,
  by: number,
  dataFor: (userId: number) => unknown,
) {
  for (const userId of plan.userIdList.filter((member) => member !== by))
    tellPerson(userId, { type, action, msgId: randomUUID(), data: dataFor(userId) })
}

/** Somebody says something now. */
export function speak(conversation: Conversation, userId: number, words: Parameters<typeof say>[2]): Said {
  const said = say(conversation, userId, words)
  tellMembers(conversation, 'add', (member) => messageOf(conversation, said, member))
  // What is sent into a task's chat is attached to the task.
  if (conversation.groupType === 'task' && said.type === 'file')
    for (const member of conversation.seats.keys())
      tellPerson(member, { type: 'planTask', action: 'upload', data: { taskId: conversation.groupInfo?.id } })
  return said
}

/** Tells a group what happened in it. The text names who did it, so nobody says it. */
export const notify = (group: Conversation, notice: string) =>
  speak(group, 0, { type: 'notice', msg: { notice } })

/** Somebody has read messages; their senders see it. */
export function readBy(conversation: Conversation, userId: number, read: readonly Said[]) {
  const news = read.filter(({ readers }) => !readers.has(userId))
  for (const said of news) {
    said.readers.add(userId)
    tellPerson(said.userId, {
      type: 'dialog',
      mode: 'readed',
      msgId: randomUUID(),
      data: messageOf(conversation, said, said.userId),
    })
  }
  if (news.length) touch(conversation, userId)
}

export function withdraw(conversation: Conversation, said: Said) {
  conversation.said.splice(conversation.said.indexOf(said), 1)
  touch(conversation)
  const last = conversation.said.at(-1)
  tellMembers(conversation, 'delete', (userId) => ({
    id: said.id,
    dialogId: conversation.id,
    lastMsg: last ? messageOf(conversation, last, userId) : null,
    update_read: said.readers.has(userId) ? 0 : 1,
  }))
}

const namesOf = (ids: readonly number[]) => ids.map((id) => basicOf(id)?.nickname).join('、')

/** Every phone shows how many are in a group. */
const tellSize = (group: Conversation) =>
  tellMembers(group, 'groupUpdate', () => ({ id: group.id, people: group.seats.size }))

/** Somebody brings others into a group. */
export function join(group: Conversation, added: readonly number[], by: string) {
  added.forEach((id) => enter(group, id))
  for (const id of added)
    tellPerson(id, { type: 'dialog', mode: 'groupJoin', msgId: randomUUID(), data: dialogOf(group, id) })
  tellSize(group)
  notify(group, `${by}邀请${namesOf(added)}加入群聊`)
}

/** Somebody leaves a group, or is taken out of it. */
export function remove(group: Conversation, userId: number, by?: string) {
  leave(group, userId)
  tellPerson(userId, { type: 'dialog', mode: 'groupExit', msgId: randomUUID(), data: { id: group.id } })
  tellSize(group)
  notify(group, by ? `${by}将${namesOf([userId])}移出群聊` : `${namesOf([userId])}退出了群聊`)
}

const replies = ['收到。', '好的，我马上处理。', '现场看一下再回你。', '行，晚点把照片发你。']

/** In a chat of two, the other answers after a moment; the assistant does where it is mentioned. */
export function answerFor(conversation: Conversation, said: Said) {
  const other = [...conversation.seats.keys()].find((member) => member !== said.userId)
  if (said.mentions.includes(botId)) setTimeout(() => answerByBot(conversation), 500).unref()
  else if (conversation.type === 'user' && other && other !== botId) {
    const text = replies[said.id % replies.length] ?? ''
    setTimeout(() => {
      readBy(conversation, other, conversation.said)
      speak(conversation, other, { msg: { text: `<p>${text}</p>` } })
    }, 2500).unref()
  }
}

const advice =
  '**六级以上大风**时，塔吊应停止作业：\n\n1. 吊钩升到最高处，小车收回\n2. 松开回转制动\n3. 切断电源并锁好驾驶室\n\n恢复作业前先做一次早检。'

/** The assistant writes its answer piece by piece, and everybody sees it. */
export function answerByBot(conversation: Conversation) {
  const said = speak(conversation, botId, { msg: { type: 'md', text: '...' } })
  const address = beginStream(said.id, advice, () => {
    said.msg = { type: 'md', text: advice }
    touch(conversation)
    tellMembers(conversation, 'update', (member) => messageOf(conversation, said, member))
  })
  for (const userId of conversation.seats.keys())
    tellPerson(userId, { type: 'msgStream', stream_url: address })
}
