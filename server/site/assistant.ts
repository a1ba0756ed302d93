/*
 * Holds the assistant's conversations in memory and plays its side of them. `begin` opens a
 * conversation and `say` appends to it; `answer` turns a question into steps and writes them, at a
 * set pace, both into the stored message and into a growing list of event lines. `linesOf` lets a
 * reader follow that list from its start, while the writing goes on whether or not somebody reads.
 * When an answer or a monitoring message stands, `tellOwner` sends the owner the new unread count.
 * Loading the module also fills in earlier conversations for the first three people.
 */
import { EventEmitter, once } from 'node:events'
import { setTimeout as pause } from 'node:timers/promises'
import type { AiMessage } from '@/utils/api/assistant'
import { sockets } from '../planSocket.ts'
import { craneRecord, findingFor } from './assistantFigures.ts'
import { currentMembership, membershipsOf } from './memberships.ts'
import { people, personOf, type Person } from './people.ts'
import { photoOf } from './photos.ts'
import { projectOf } from './projects.ts'
import { ago, timeText } from './time.ts'

export type Message = AiMessage & { id: number }

export interface Conversation {
  id: number
  ownerId: string
  roleId: number
  /** 1 is a monitoring, which speaks by itself. */
  type: number
  title: string
  /** The newest last. */
  said: Message[]
}

/**
 * Iterates in order of creation. assistantPushes.ts takes the first entry and picks answers out of
 * it by position, so the order of the seeding below matters.
 */
export const conversations = new Map<number, Conversation>()
/**
 * One counter serves conversations and messages alike, so their ids never coincide. It is raised
 * before use: the first id is 41001.
 */
let lastId = 41_000

export function begin(ownerId: string, roleId: number, type = 0): Conversation {
  // A type other than 0 decides the title before the role is looked at.
  const title = type ? 'AI监控' : roleId === 1 ? 'AI资料员' : 'AI安全员'
  const conversation = { id: ++lastId, ownerId, roleId, type, title, said: [] }
  conversations.set(conversation.id, conversation)
  return conversation
}

/**
 * A reply without any read status counts as unread too, since the test is for "not 1".
 */
export const unreadIn = ({ said }: Conversation) =>
  said.filter(({ type, messageReadStatus }) => type === 'REPLY' && messageReadStatus !== 1).length

export const unreadOf = (person: Person) =>
  [...conversations.values()]
    .filter(({ ownerId }) => ownerId === person.id)
    .reduce((sum, conversation) => sum + unreadIn(conversation), 0)

/**
 * The id may come as text or as a number. One that is no number becomes NaN, matches nothing and
 * ends in undefined. `question` is simply the entry before the message: undefined for the first
 * one, and in a monitoring it is another reply.
 */
export const findMessage = (id: unknown) => {
  for (const conversation of conversations.values()) {
    // A miss gives -1, and `said[-1]` is undefined, so the loop moves on to the next conversation.
    const at = conversation.said.findIndex((message) => message.id === Number(id))
    const message = conversation.said[at]
    if (message) return { conversation, message, question: conversation.said[at - 1] }
  }
  return undefined
}

export function say(conversation: Conversation, message: Omit<Message, 'id'>): Message {
  // The defaults stand before the spread so that the caller can override them, as the seeding does
  // with its dates; the id stands after it, so it is always a fresh one. The object returned is
  // the stored one itself: changing it changes the conversation.
  const said = { createTime: timeText(), messageReadStatus: 0, contentStatus: 1, ...message, id: ++lastId }
  conversation.said.push(said)
  return said
}

/** Tells the owner's phones that something new stands in a conversation. */
export function tellOwner(conversation: Conversation) {
  const owner = personOf(conversation.ownerId)
  const data = { conversationId: conversation.id, unreadCount: unreadIn(conversation) }
  if (owner) sockets.tell(owner, { type: 'AI', data })
}

/* What it answers: a list of events, each with what it leaves in the stored message. */

interface Step {
  event: string
  content?: string
  keeps?: Partial<Message>
}

const step = (event: string, content?: string, keeps?: Partial<Message>): Step => ({ event, content, keeps })
/**
 * Cuts a text into pieces of at most eight characters, so 20 characters become 8, 8 and 4. `[^]`
 * also matches line breaks, which a dot would drop from the Markdown. An empty text matches
 * nothing and gives no steps.
 */
const text = (all: string): Step[] => (all.match(/[^]{1,8}/g) ?? []).map((piece) => step('message', piece))
const done = [step('success_status', '0', { messageSuccessStatus: 0 }), step('message_end')]
/**
 * The words go into `keeps` because `answer` appends only the content of "message" events; without
 * that the stored message would stay empty.
 */
const failure = (words: string) => [step('error', words, { content: words, messageSuccessStatus: 1 })]

function figures(question: string, projectId: string): Step[] {
  const found = findingFor(question, projectId)
  if (!found) return [step('loading', '正在查询气象数据'), ...failure('暂时查询不到气象数据，请稍后再试。')]
  const { chart, rows } = found
  // Both are undefined for a finding in plain words, and the test of `chart` below then leaves
  // their two events out.
  const [chartJson, sqlResult] = [JSON.stringify(chart), JSON.stringify(rows)]
  return [
    step('loading', '正在理解您的问题'),
    step('loading', '正在查询项目数据'),
    step('message_start'),
    ...text(found.text),
    ...(chart
      ? [step('sql_result', sqlResult, { sqlResult }), step('chart_json', chartJson, { chartJson })]
      : []),
    ...done,
  ]
}

const risks = [
  ['临边洞口没有防护栏杆', '高', '立即设置1.2米高的防护栏杆，并挂警示牌'],
  ['作业人员没有戴安全帽', '高', '停止作业，戴好安全帽再进场'],
  ['材料堆放过高', '中', '钢筋堆放不超过1.2米，留出通道'],
  ['配电箱门敞开', '中', '由电工检查后上锁'],
] as const

function judgement(pictures: readonly string[]): Step[] {
  const rows = pictures.map(
    (_, at) => `| 照片${at + 1} | ${risks[at % risks.length]?.slice(0, 2).join(' | ')} |`,
  )
  // The risks are dealt out by position and start over after the fourth: photo 5 has index 4, 4 %
  // 4 is 0, so it gets the first risk again. The table above uses the same index, which keeps row
  // and advice together.
  const advice = pictures.map((_, at) => `${at + 1}. ${risks[at % risks.length]?.[2]}。`)
  const marked = JSON.stringify(pictures)
  return [
    step('loading', '正在识别照片'),
    step('message_start'),
    ...text(
      `## 识别结果\n\n共识别${pictures.length}张照片，发现**${pictures.length}处风险**。\n\n` +
        `| 照片 | 风险 | 等级 |\n| --- | --- | --- |\n${rows.join('\n')}\n\n### 整改建议\n\n${advice.join('\n')}\n`,
    ),
    step('picture_url_json', marked, { imgChilderList: marked }),
    ...done,
  ]
}

function safety(question: string, projectId: string): Step[] {
  if (!/塔吊|数据|报警/.test(question)) {
    // This fixed word leads `findingFor` to the open rectifications, whatever was asked. The
    // phrase announcing a table is cut from its text below, since no table follows here.
    const found = findingFor('整改', projectId)
    return [
      step('loading', '正在分析安全风险'),
      step('message_start'),
      ...text(
        `## ${projectOf(projectId)?.name ?? '项目'}\n\n${found?.text.replace('，明细如下', '')}\n\n` +
          '**今天请重点检查：**\n\n1. 塔吊的限位和钢丝绳\n2. 楼层临边和电梯井口的防护\n3. 配电箱是否上锁\n\n> 发现隐患请拍照发给我，我来帮您识别。\n',
      ),
      ...done,
    ]
  }
  return [
    step('loading', '正在读取塔吊数据'),
    step('message_start'),
    ...text(
      `最近一次读数如下，各项都在限值以内：\n\n\`\`\`json\n${JSON.stringify(craneRecord(projectId) ?? {}, null, 2)}\n\`\`\`\n\n` +
        '限值见[塔吊监测说明](https://site.example/tower-crane)。\n',
    ),
    ...done,
  ]
}

function choice(person: Person): Step[] {
  const projects = membershipsOf(person).map(({ projectId }) => ({
    projectId,
    projectName: projectOf(projectId)?.name ?? '',
  }))
  // The same JSON is sent and stored, so the choice can be shown again from the message. These
  // steps end without `done` and thus set no success status.
  const projectSelect = JSON.stringify(projects)
  return [
    step('loading', '正在确认项目'),
    step('message_start'),
    step('project_select', projectSelect, { projectSelect }),
    step('message_end'),
  ]
}

interface Question {
  query: string
  pictures: readonly string[]
  projectId: string
}

function stepsFor(
  conversation: Conversation,
  person: Person,
  { query, pictures, projectId }: Question,
): Step[] {
  // An empty project id falls back to the person's current membership, and to an empty string if
  // there is none.
  const project = projectId || currentMembership(person)?.projectId || ''
  // The order of these tests decides: role 1 gets figures even if pictures came along, and a
  // question about the weather fails before its pictures are looked at.
  if (conversation.roleId === 1) return figures(query, project)
  if (/失败|天气/.test(query)) return failure('暂时查询不到气象数据，请稍后再试。')
  if (pictures.length) return judgement(pictures)
  // Tests `projectId` and not `project`, which the current membership has usually filled in
  // already: the person is asked back only if the question itself named no project.
  if (!projectId && membershipsOf(person).length > 1 && /风险|项目/.test(query)) return choice(person)
  return safety(query, project)
}

/* It writes to the end, whoever listens. */

interface Writing {
  /**
   * Only appended to. Readers hold an index into it, so removing entries would make them skip
   * lines.
   */
  events: string[]
  isOver: boolean
  news: EventEmitter
}

/** Milliseconds between two events: status texts stand for a while. */
const paces: Record<string, number> = { loading: 900, message: 90 }

export function answer(
  conversation: Conversation,
  message: Message,
  person: Person,
  question: Question,
): Writing {
  const writing: Writing = { events: [], isOver: false, news: new EventEmitter() }
  // The message is filled in place, so one that already has an answer can be answered again. Its
  // old text and the fields below must go first, as the new steps set just those fields they have
  // something for.
  Object.assign(message, { content: '', contentStatus: 0, messageReadStatus: 0 })
  for (const field of ['chartJson', 'sqlResult', 'projectSelect', 'imgChilderList'] as const)
    delete message[field]

  async function write() {
    // The part up to the first pause runs before `answer` returns, so the first event is already
    // in the list when the caller gets it.
    for (const { event, content, keeps } of stepsFor(conversation, person, question)) {
      writing.events.push(`data:${JSON.stringify({ event, content, messageId: message.id })}\n`)
      // Pieces are appended first and `keeps` is applied after them, so a step that keeps
      // `content` replaces the whole text.
      if (event === 'message') message.content += content ?? ''
      Object.assign(message, keeps)
      writing.news.emit('more')
      // A text of 20 characters takes three "message" events and thus about 270 ms; events without
      // a pace of their own wait 30 ms.
      await pause(paces[event] ?? 30)
    }
    message.contentStatus = 1
    // Must be set before the last "more": readers woken by it check for the end, and would
    // otherwise wait for an event that never comes.
    writing.isOver = true
    writing.news.emit('more')
    tellOwner(conversation)
  }
  // Not awaited, so the caller can begin to read while the steps are still being written.
  void write()
  return writing
}

/**
 * Each reader has its own position, so several can follow one writing and a late one still gets it
 * from the beginning. The end is asked for through a function because it changes while the reader
 * waits.
 */
export async function* linesOf({ events, news }: Writing, isOver: () => boolean) {
  for (let at = 0; ;) {
    while (at < events.length) yield events[at++]
    // Checked only after the list is drained, so the last lines are not lost. Nothing is awaited
    // between this check and the listening below, so no "more" can slip through in between.
    if (isOver()) return
    await once(news, 'more')
  }
}

/** A monitoring tells of something that a camera saw. */
export function speakUp(conversation: Conversation, content: string, pictures: readonly string[]) {
  say(conversation, { type: 'REPLY', content, picUrlJson: JSON.stringify(pictures), messageSuccessStatus: 0 })
  tellOwner(conversation)
}

/* What was said before the site opened. */

function remember(conversation: Conversation, question: string, at: number) {
  const projectId = '2001'
  const found = findingFor(question, projectId)
  say(conversation, { type: 'QUERY', content: question, createTime: timeText(at) })
  // The reply follows its question by nine seconds and counts as read, so these old answers add
  // nothing to the unread count.
  say(conversation, {
    type: 'REPLY',
    content: found?.text ?? '暂时查询不到气象数据，请稍后再试。',
    createTime: timeText(at + 9000),
    messageReadStatus: 1,
    messageSuccessStatus: found ? 0 : 1,
    chartJson: found?.chart && JSON.stringify(found.chart),
    sqlResult: found?.rows && JSON.stringify(found.rows),
  })
}

for (const { id } of people.slice(0, 3)) {
  const clerk = begin(id, 1)
  const asked = [
    '今天有哪些工种在场？',
    '近30天设备报警',
    '还有哪些整改没有完成？',
    '塔吊载重',
    '明天的天气怎么样？',
  ]
  // Eleven questions, dated from 12 days ago down to 2 days ago, which keeps `said` oldest first.
  // Each adds a question and a reply, so the reply to question n, counted from 0, stands at 2n +
  // 1.
  for (const [at, question] of [...asked, ...asked, '近7天出勤人数'].entries())
    remember(clerk, question, ago({ days: 12 - at }))

  const monitoring = begin(id, 2, 1)
  // Counts down to keep the oldest first: from 26 hours ago (5 * 5 + 1) to 1 hour ago. The last
  // two, with `at` 1 and 0, stay unread.
  for (const at of [5, 4, 3, 2, 1, 0]) {
    say(monitoring, {
      type: 'REPLY',
      content: `钢筋加工区发现${at % 2 ? '1人未佩戴安全帽' : '有人抽烟'}，请安排人员处理。`,
      createTime: timeText(ago({ hours: 5 * at + 1 })),
      picUrlJson: JSON.stringify([photoOf(at % 2 ? 'bare' : 'materials', at + 1)]),
      messageReadStatus: at > 1 ? 1 : 0,
      messageSuccessStatus: 0,
    })
  }
}
