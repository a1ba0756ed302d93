/*
 * Answers for the assistant that sends question and reply together in one response, after a short
 * wait. Its conversations live in a map of this module, which is filled with samples at loading
 * and lost when the process ends. `answerTo` turns a finding into plain text, a Markdown table or
 * a chart written as JSON, and `say` stores that text as the content of a message.
 */
import { setTimeout as pause } from 'node:timers/promises'
import type * as calls from '@/utils/api/plainAssistant'
import { answers, numberOf, refuse, slice, textOf, whole, type Ask, type ReplyTo } from '../answers.ts'
import { findingFor } from '../site/assistantFigures.ts'
import { currentMembership } from '../site/memberships.ts'
import { photoOf } from '../site/photos.ts'
import { timeText } from '../site/time.ts'

/**
 * The ids are what a conversation keeps as `roleId`. An id that is not listed is allowed: the
 * conversation then gets the general title and introduction.
 */
const roles = [
  { id: 1, name: '质量顾问', avatar: photoOf('rebar'), systemMessage: '回答施工质量和验收的问题' },
  { id: 2, name: '安全顾问', avatar: photoOf('bare'), systemMessage: '回答安全防护和隐患的问题' },
  { id: 3, name: '进度顾问', avatar: photoOf('site'), systemMessage: '回答人员和进度的问题' },
]

interface Conversation {
  id: number
  ownerId: string
  /**
   * A 0 stands for no role and goes out as `null`.
   */
  roleId: number
  title: string
  /** The newest last. */
  said: { id: string; type: string; content: string; createTime: string; serialNo: string }[]
}

const conversations = new Map<number, Conversation>()
/** Longer than a number of the phone can be. */
let lastId = 1_880_000_000_000_004_096n

function begin(ownerId: string, roleId: number): Conversation {
  const id = conversations.size + 47_001
  const role = roles.find((one) => one.id === roleId)
  const conversation = { id, ownerId, roleId, title: role?.name ?? '新对话', said: [] }
  conversations.set(id, conversation)
  return conversation
}

function say({ said }: Conversation, type: string, content: string) {
  // Counted up before use, so the first message ends in 4097. The text form keeps all digits,
  // which a JavaScript number of this size would not.
  const id = String(++lastId)
  const message = { id, type, content, createTime: timeText(), serialNo: id }
  said.push(message)
  return message
}

/**
 * Every part is optional, because the cast in `answerTo` checks nothing and a finding may come
 * without a chart.
 */
interface Chart {
  type?: string
  columns?: { name: string; value: string }[]
  axis?: Partial<Record<'x' | 'y' | 'series', { name: string; value: string }>>
}

/** The same figures as the other assistant has, in this one's own form. */
function answerTo(question: string, projectId: string): string {
  // An unknown question gives a text alone. With neither rows nor chart it passes both branches
  // below and is returned as it is.
  const { text, chart, rows } = findingFor(question, projectId) ?? { text: '这个问题我暂时回答不了。' }
  const { type = '', axis, columns } = (chart ?? {}) as Chart
  // Columns win over axes. The table has a line of names, the line of dashes that Markdown
  // requires and at most five rows, so 12 rows of figures make 7 lines.
  if (rows && columns) {
    const lines = rows.slice(0, 5).map((row) => columns.map(({ value }) => row[value]))
    const table = [columns.map(({ name }) => name), columns.map(() => '---'), ...lines]
    return `${text}\n\n${table.map((cells) => `| ${cells.join(' | ')} |`).join('\n')}`
  }
  // A bar chart lies on its side, with the names on `y` and the values on `x`. The others take the
  // names from `series`, or from `x` without one, and the values from `y`.
  const [names, values] = type === 'bar' ? [axis?.y, axis?.x] : [axis?.series ?? axis?.x, axis?.y]
  // When rows or one of the two axes are missing there is nothing to draw, and the text alone is
  // the answer.
  if (!rows || !names || !values) return text
  const categories = rows.map((row) => row[names.value])
  // A pie needs a name with each value; other charts take bare values that match `categories` by
  // position. Rows of 5 and 7 for two trades give `[5, 7]` beside the two names, so both lists
  // must keep the order of the rows.
  const data = rows.map((row) =>
    type === 'pie' ? { name: row[names.value], value: row[values.value] } : row[values.value],
  )
  const chartData = { categories, series: [{ name: values.name, data }] }
  return JSON.stringify({ answerResult: text, chartType: type, chartData })
}

const conversationIn = ({ me }: Ask, id: unknown): Conversation => {
  const found = conversations.get(numberOf(id))
  return found?.ownerId === me.id ? found : refuse('对话不存在或已被删除')
}

const rowOf = ({ id, roleId, title, said }: Conversation) => {
  const role = roles.find((one) => one.id === roleId)
  return {
    id,
    title,
    roleId: roleId || null,
    roleAvatar: role?.avatar ?? null,
    systemMessage: role?.systemMessage ?? '什么都可以问',
    content: said.at(-1)?.content ?? null,
    isDefault: false,
  }
}

// Runs once at loading and gives each of these people a conversation of twelve messages. It has to
// stay below the map and `lastId`, which `begin` and `say` use at once.
for (const ownerId of ['1001', '1002', '1003']) {
  const conversation = begin(ownerId, 3)
  for (const question of [
    '近7天出勤人数',
    '现在有哪些工种在场？',
    '塔吊载重',
    '近30天设备报警',
    '明天天气',
    '整改',
  ]) {
    say(conversation, 'user', question)
    say(conversation, 'assistant', answerTo(question, '2001'))
  }
}

export default answers({
  'GET /ai-api/ai/chat-role/my-page': (): ReplyTo<typeof calls.getRoleList> => ({ list: roles }),
  'GET /ai-api/ai/chat/conversation/get-my': (ask): ReplyTo<typeof calls.getConversation> =>
    rowOf(conversationIn(ask, ask.query.id)),
  'POST /ai-api/ai/chat/conversation/create-my': ({ me, body }): ReplyTo<typeof calls.createConversation> =>
    begin(me.id, numberOf(body.roleId)).id,
  'DELETE /ai-api/ai/chat/conversation/delete-my': (ask): ReplyTo<typeof calls.deleteConversation> =>
    conversations.delete(conversationIn(ask, ask.query.id).id),
  'GET /ai-api/ai/chat/conversation/my-list': ({ me }): ReplyTo<typeof calls.getConversationList> =>
    [...conversations.values()]
      .filter(({ ownerId }) => ownerId === me.id)
      .map(rowOf)
      .reverse(),
  'GET /ai-api/ai/chat/message/page': (ask): ReplyTo<typeof calls.getMessagePage> => {
    const { said } = conversationIn(ask, ask.query.conversationId)
    // Copied before reversing, since `reverse` works in place and would turn the stored
    // conversation around.
    const list = slice([...said].reverse(), { page: ask.query.pageNo, size: ask.query.pageSize })
    // An empty page reports a total of 0 even if there are messages: with 12 of them, page 3 at 10
    // a page says `'0'`.
    return { list, total: String(list.length && said.length) }
  },
  'POST /ai-api/ai/chat/message/send': async (ask) => {
    const conversation = conversationIn(ask, ask.body.conversationId)
    const question = textOf(ask.body.content) || refuse('请输入问题')
    // Stored before the wait, while the reply is stored after it. Other requests can run in
    // between, so the reply lands behind whatever was said in the meantime.
    const send = say(conversation, 'user', question)
    await pause(1500)
    const answer = answerTo(question, currentMembership(ask.me)?.projectId ?? '')
    return whole({ code: 0, msg: '', data: { send, receive: say(conversation, 'assistant', answer) } })
  },
})
