import { randomUUID } from 'node:crypto'
import { sockets, type Frame } from '../planSocket.ts'
import { botId, messageOf, say, touch, type Conversation, type Said } from './messagingDialogs.ts'
import type { Plan } from './messagingPlans.ts'
import { beginStream } from './messagingStreams.ts'
import { personOf, type Person } from './people.ts'

/* Whatever changes is told at once to everybody whom it concerns. */

function tell(userId: number, frame: Frame) {
  const person = personOf(userId)
  if (person) sockets.tell(person, frame)
}

const tellPresence = (person: Person, online: boolean) =>
  sockets.tellAll({ type: 'line', data: { userId: Number(person.id), online } })

sockets.listen({
  open: ({ person }) => tellPresence(person, true),
  close: ({ person }) => sockets.isOnline(person) || tellPresence(person, false),
})

/** Tells each member of a conversation, in the form that is theirs. */
export function tellMembers({ seats }: Conversation, mode: string, dataFor: (userId: number) => unknown) {
  for (const [userId, { silence }] of seats)
    tell(userId, { type: 'dialog', mode, msgId: randomUUID(), silence, data: dataFor(userId) })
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
    tell(userId, { type, action, msgId: randomUUID(), data: dataFor(userId) })
}

/** Somebody says something now. */
export function speak(conversation: Conversation, userId: number, words: Parameters<typeof say>[2]): Said {
  const said = say(conversation, userId, words)
  tellMembers(conversation, 'add', (member) => messageOf(conversation, said, member))
  return said
}

/** Somebody has read messages; their senders see it. */
export function readBy(conversation: Conversation, userId: number, read: readonly Said[]) {
  const news = read.filter(({ readers }) => !readers.has(userId))
  for (const said of news) {
    said.readers.add(userId)
    tell(said.userId, {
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

const replies = ['收到。', '好的，我马上处理。', '现场看一下再回你。', '行，晚点把照片发你。']

/** In a chat of two, the other answers after a moment; the assistant writes its answer piece by piece. */
export function answerFor(conversation: Conversation, said: Said) {
  const other = [...conversation.seats.keys()].find((member) => member !== said.userId)
  if (conversation.type !== 'user' || !other) return
  if (other === botId) setTimeout(() => answerByBot(conversation, said), 500).unref()
  else {
    const text = replies[said.id % replies.length] ?? ''
    setTimeout(() => {
      readBy(conversation, other, conversation.said)
      speak(conversation, other, { msg: { text: `<p>${text}</p>` } })
    }, 2500).unref()
  }
}

const advice =
  '**六级以上大风**时，塔吊应停止作业：\n\n1. 吊钩升到最高处，小车收回\n2. 松开回转制动\n3. 切断电源并锁好驾驶室\n\n恢复作业前先做一次早检。'

function answerByBot(conversation: Conversation, { userId }: Said) {
  const said = speak(conversation, botId, { msg: { type: 'md', text: '...' } })
  const address = beginStream(said.id, advice, () => {
    said.msg = { type: 'md', text: advice }
    touch(conversation)
    tellMembers(conversation, 'update', (member) => messageOf(conversation, said, member))
  })
  tell(userId, { type: 'msgStream', stream_url: address })
}
