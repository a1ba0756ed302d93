/*
 * Begins two groups, four conversations between pairs and one with the assistant for each of four
 * people. Most of it goes through talk, which spaces the lines in time and decides who has read
 * them; the assistant's greeting is said directly. beginReminders later adds to the assistant's
 * conversations, which it knows by their bot mark.
 */
import { kindsOfMessages } from './messagingKinds.ts'
import { botId, found, nextId, say, type Conversation, type Said } from './messagingDialogs.ts'
import { ago } from './time.ts'

/* What the people of the sample site have said to each other when it starts. */

const text = (html: string, more: Partial<Said> = {}) => ({ ...more, msg: { text: `<p>${html}</p>` } })
/**
 * The thumbnail is an icon chosen by the extension: 'pdf' gives images/ext/pdf.png.
 */
const document = (name: string, ext: string, size: number) => ({
  type: 'file' as const,
  msg: { type: 'file', name, ext, size, path: '', thumb: `{{RemoteURL}}images/ext/${ext}.png` },
})

type Line = [userId: number, words: Partial<Said> & Pick<Said, 'msg'>]

/** Lets people talk, a few minutes apart, up to a moment; the last ones are unread by those who didn't speak. */
function talk(conversation: Conversation, until: number, lines: readonly Line[], unread = 0) {
  const everybody = [...conversation.seats.keys()]
  lines.forEach(([userId, words], index) => {
    // Counts back from the last line, which falls on the moment itself: of four lines, the first
    // is 12 minutes earlier. With unread at 2, the lines with 1 and 0 left get no readers.
    const left = lines.length - 1 - index
    // Every message gets a set of its own, so that a reader added to one doesn't count for the
    // others.
    const readers = left < unread ? undefined : new Set(everybody)
    say(conversation, userId, { ...words, at: until - left * 4 * 60_000, readers })
  })
}

const reports = [
  '1号塔吊今天早检正常，力矩限位、高度限位都试过了。',
  '3号楼五层模板支撑已搭完，请安全员验收。',
  '今天进场钢筋 32 吨，质保书已交资料室。',
  '下午两点混凝土到场，请提前清理泵车位置。',
  '东侧基坑监测点 J-07 位移 2.1 毫米，在允许范围内。',
  '临边防护缺两段，已安排木工班组补上。',
  '气象台发布大风蓝色预警，六级以上塔吊停止作业。',
  '实名制考勤今天到岗 186 人，缺勤 4 人已核实。',
]
const answers = ['收到', '收到，马上去看。', '好的', '辛苦了', '照片发群里一下。']

/** A long story in a busy group, so that there is something to scroll back to. */
const history = (members: readonly number[]): Line[] =>
  Array.from({ length: 72 }, (_, at) => {
    // Steps of 3 through ten members reach everyone before anyone speaks again, as 3 and 10 share
    // no factor: 1001, 1006, 1009, 1014 and so on.
    const userId = members[(at * 3) % members.length] ?? 1001
    const words = at % 2 ? answers[at % answers.length] : reports[(at / 2) % reports.length]
    return [userId, text(words ?? '')]
  })

function siteGroup(projectId: string) {
  const members = [1001, 1002, 1003, 1006, 1007, 1008, 1009, 1011, 1012, 1014]
  const group = found({
    name: '云栖湾三期项目部',
    groupType: 'user',
    ownerId: 1001,
    projectId,
    members: [...members, botId],
  })
  // The three talks follow each other in time; this one covers 71 × 4 minutes, nearly five hours,
  // up to a day ago.
  talk(group, ago({ days: 1 }), history(members))
  talk(group, ago({ hours: 3 }), kindsOfMessages())
  talk(
    group,
    ago({ minutes: 6 }),
    [
      [1006, text('明天上午九点监理例会，各班组长参加。')],
      [1007, document('三号楼五层结构施工图.pdf', 'pdf', 4_812_330)],
      [1003, text('木工班组收到。')],
      [
        1008,
        text('<span class="mention user" data-id="1001">@周建国</span> 西门喷淋坏了一个头，需要换件。', {
          mentions: [1001],
        }),
      ],
    ],
    2,
  )
  return group
}

function safetyGroup(projectId: string) {
  const group = found({ name: '安全巡查', ownerId: 1008, projectId, members: [1001, 1002, 1006, 1008, 1014] })
  talk(
    group,
    ago({ hours: 2 }),
    [
      [1008, text('今天巡查发现：二层洞口盖板松动，已拍照。')],
      [1014, text('马上固定。')],
      [1008, text('整改完请回传照片，见 https://site.example/rules/12 第四条。')],
      [1006, text('请周工确认整改方案。', { todos: [{ id: nextId(), userId: 1001, doneTime: '' }], tag: 1 })],
    ],
    1,
  )
}

function pairs() {
  const quiet: [number, number, string[]][] = [
    [1001, 1002, ['周工，本周的资料我放在您桌上了。', '好，我下午看。', '监理日志还差周三的签字。']],
    [1001, 1006, ['塔吊维保单位定了吗？', '定了，周五进场。']],
    [1001, 1003, ['周经理，明天要加两个木工。', '让劳务报实名，走完培训再上岗。']],
    [1002, 1007, ['图纸会审纪要发我一份。', '发你邮箱了。']],
  ]
  quiet.forEach(([one, other, lines], at) => {
    // The second person of a pair speaks first, since even lines go to other. The pairs fall
    // silent 3, 23, 43 and 63 hours ago, and only the first has an unread line.
    const chat = found({ type: 'user', members: [one, other] })
    const said = lines.map((line, index): Line => [index % 2 ? one : other, text(line)])
    talk(chat, ago({ hours: 3 + at * 20 }), said, at === 0 ? 1 : 0)
  })
}

function assistant(userId: number) {
  const chat = found({ type: 'user', bot: 1, members: [userId, botId] })
  const greeting = '**您好**，我是工地小助手。会在这里提醒您任务和审批。\n有问题请在群里 @ 我。'
  say(chat, botId, { msg: { type: 'md', text: greeting }, at: ago({ days: 2 }), readers: new Set([userId]) })
}

/** Begins the conversations of the company's first project. */
export function beginConversations(projectId: string) {
  siteGroup(projectId)
  safetyGroup(projectId)
  pairs()
  for (const userId of [1001, 1002, 1003, 1004]) assistant(userId)
}
