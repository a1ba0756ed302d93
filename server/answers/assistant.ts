/*
 * Answers for the assistant that streams its replies, and for the tasks that grow out of a reply,
 * either one at once or a schedule that repeats. Conversations and schedules are kept in maps of
 * the site modules, and access to them is checked against the person asking. A new question is
 * stored together with an empty reply, which is handed to `answer` while the response streams the
 * lines of that writing. An existing reply can be written again by its message id.
 */
import '../site/messaging.ts'
import { Readable } from 'node:stream'
import type * as calls from '@/utils/api/assistant'
import type { PushSettings, ScheduledTask } from '@/utils/api/aiPushes'
import {
  addressesIn,
  answers,
  file,
  numberOf,
  recordsOf,
  refuse,
  slice,
  textOf,
  type Ask,
  type ReplyTo,
} from '../answers.ts'
import {
  answer,
  begin,
  conversations,
  findMessage,
  linesOf,
  say,
  tellOwner,
  unreadIn,
  unreadOf,
  type Conversation,
} from '../site/assistant.ts'
import { removeSchedule, schedule, schedules, schedulesOf, type Schedule } from '../site/assistantPushes.ts'
import { storeFile } from '../site/files.ts'
import { currentMembership } from '../site/memberships.ts'
import { speak } from '../site/messagingNews.ts'
import { addTask, plansOf, taskChat } from '../site/messagingPlans.ts'
import { personOf } from '../site/people.ts'
import { noteChange } from '../site/planLog.ts'
import { taskChanged } from '../site/planTasks.ts'
import { remind } from '../site/reminders.ts'
import { plain } from '../plain.ts'

/**
 * Somebody else's conversation is refused in the same words as one that does not exist, so the
 * reply does not tell the two apart. The map has numbers as keys, hence `numberOf` for ids that
 * come as text.
 */
const conversationIn = ({ me }: Ask, id: unknown): Conversation => {
  const found = conversations.get(numberOf(id))
  return found?.ownerId === me.id ? found : refuse('对话不存在或已被删除')
}

/**
 * A message has no owner of its own; it belongs to whoever owns its conversation. The result
 * carries the message, its conversation and, where there is one, the question it answers.
 */
function messageIn({ me }: Ask, id: unknown) {
  const found = findMessage(id)
  return found?.conversation.ownerId === me.id ? found : refuse('消息不存在或已被删除')
}

/**
 * The preview is the content of the last message. `||` is needed here, since a reply starts with
 * empty content and `??` would keep that and never reach the prompt to choose a project.
 */
const rowOf = (conversation: Conversation) => {
  const last = conversation.said.at(-1)
  return {
    id: conversation.id,
    roleId: conversation.roleId,
    conversationType: conversation.type,
    title: conversation.title,
    messageContent: last?.content || (last?.projectSelect ? '请选择项目' : ''),
    unreadCount: unreadIn(conversation),
  }
}

/**
 * Writes a reply either to a new question or again for an existing message. The conversation is
 * checked in both cases, before anything is stored.
 */
function stream(ask: Ask) {
  const { me, body } = ask
  const conversation = conversationIn(ask, body.conversation_id)
  const projectId = textOf(body.projectId)
  let query = textOf(body.query)
  let pictures = Array.isArray(body.imgUrls) ? body.imgUrls.map(textOf) : []
  let message
  // With a message id nothing is added to the conversation. The question and its pictures are
  // taken from the stored question, and what the body says about them is ignored.
  if (body.messageId) {
    const former = messageIn(ask, body.messageId)
    message = former.message
    query = former.question?.content ?? ''
    pictures = addressesIn(former.question?.picUrlJson)
  } else {
    // Refused before the first `say`, so an empty question leaves no message behind.
    if (!query) return refuse('请输入问题')
    say(conversation, { type: 'QUERY', content: query, picUrlJson: JSON.stringify(pictures) })
    // Stored right after the question, so that the pair stands in order and `answer` gets a
    // message to work on.
    message = say(conversation, { type: 'REPLY', content: '' })
  }
  const writing = answer(conversation, message, me, { query, pictures, projectId })
  // `isOver` is passed as a function because it changes during the streaming. Its plain value
  // would stay what it was at the start.
  const lines = Readable.from(linesOf(writing, () => writing.isOver))
  return file('text/event-stream; charset=utf-8', lines, { 'cache-control': 'no-store' })
}

/**
 * Finds a schedule that the person may see, which can include those of others. That is enough for
 * reading it; changing or deleting goes through `ownIn`.
 */
const scheduleIn = ({ me, body }: Ask): Schedule => {
  const found = schedules.get(numberOf(body.taskId))
  return found && schedulesOf(me).includes(found) ? found : refuse('定时任务不存在或已被删除')
}
const ownIn = (ask: Ask) => {
  const found = scheduleIn(ask)
  return found.ownerId === ask.me.id ? found : refuse('只有创建人可以修改')
}

/**
 * Checks and builds the settings for both adding and updating. An update assigns the result over
 * the stored schedule, and as the whole object is built first, a missing title or period leaves
 * the schedule as it was. The names of those who may see it are looked up by key and not taken
 * from the request.
 */
const settingsIn = ({ body }: Ask): PushSettings => ({
  name: textOf(body.name).trim() || refuse('请输入任务标题'),
  loopUnit: textOf(body.loopUnit) || refuse('请选择推送周期'),
  visibilityAppointor: recordsOf(body.visibilityAppointor).map(({ key }) => ({
    key: numberOf(key),
    value: personOf(textOf(key))?.name,
  })),
})

/**
 * Picks the fields that go out in lists. The owner and the deliveries stay behind; the info
 * request adds the deliveries itself.
 */
const recordOf = ({ id, name, loopUnit, visibilityAppointor, aiQueryId }: Schedule) => ({
  id,
  name,
  loopUnit,
  visibilityAppointor,
  aiQueryId,
})

/** A task of its owner, in the first plan that both work on. */
function addTaskOf({ me, body, files }: Ask) {
  // The form's keys are flat, so `owner[0]` and `times[0]` are literal names here and not steps
  // into an array.
  const owner = personOf(textOf(body['owner[0]'])) ?? refuse('请选择负责人')
  // People have text ids while plans list their members as numbers, so both ids are converted
  // before comparing.
  const [userId, ownerId] = [Number(me.id), Number(owner.id)]
  const plans = plansOf(userId, currentMembership(me)?.projectId ?? '')
  // Looks only at the asker's plans in the current project and takes the first that has the owner
  // too. Without a common plan there is nowhere to put the task.
  const plan = plans.find(({ userIdList }) => userIdList.includes(ownerId)) ?? refuse('负责人不在您的计划中')
  // The name is checked while the argument is built, so a blank one is refused before any task
  // exists.
  const task = addTask({
    planId: plan.id,
    name: textOf(body.name).trim() || refuse('请输入任务名称'),
    content: textOf(body.content),
    priorityLevel: numberOf(body.priorityLevel, 1),
    startTime: textOf(body['times[0]']),
    endTime: textOf(body['times[1]']),
    taskUser: [{ userId: ownerId, owner: 1 }],
  })
  const chat = taskChat(task)
  const [sent] = files
  // Without a chat for the task the file is neither stored nor announced, though the task still
  // stands.
  if (sent && chat) {
    const path = storeFile(sent)
    const ext = path.split('.').at(-1) ?? ''
    // Decides how the chat shows the file: a path ending in `png` goes as `img` and is its own
    // thumbnail, one ending in `pdf` goes as `file` with no thumbnail. Only lower-case endings
    // match.
    const isPicture = /^(jpe?g|png|gif|webp)$/.test(ext)
    const about = { name: sent.name, size: sent.bytes.length, ext, path }
    speak(chat, userId, {
      type: 'file',
      msg: { ...about, type: isPicture ? 'img' : 'file', thumb: isPicture ? path : '' },
    })
  }
  noteChange({ task, userId, detail: '创建任务' })
  taskChanged(task, 0, 'add')
  // The names of the task and the sender go through `plain` because they are set into HTML, and
  // `data-id` ties the mention to the task.
  const name = `<span class="mention task" data-id="${task.id}">#${plain(task.name)}</span>`
  remind(owner, 'TaskReminder', { text: `<p>${plain(me.name)}给您添加了待办 ${name}</p>` })
  return null
}

export default answers({
  'POST /api/ai/project/conversation/create-my': ({
    me,
    body,
  }): ReplyTo<typeof calls.createAiConversation> => ({ id: begin(me.id, numberOf(body.roleId, 1)).id }),
  'DELETE /api/ai/project/conversation/delete-my': (ask) => {
    // The id is taken from the conversation that was found, so nothing is deleted unless the
    // owner's check has passed.
    conversations.delete(conversationIn(ask, ask.query.id).id)
  },
  'GET /api/ai/project/conversation/my-list': ({ me, query }): ReplyTo<typeof calls.getConversationList> => {
    const { title = '', conversationId } = query
    // The search covers the title and the preview, so rows are built before they are filtered by
    // it. The map keeps the order of creation, and reversing it puts the newest first. `total`
    // counts what is left after filtering, not just the page.
    const own = [...conversations.values()]
      .filter(({ ownerId, id }) => ownerId === me.id && (!conversationId || String(id) === conversationId))
      .map(rowOf)
      .filter((row) => `${row.title}${row.messageContent}`.includes(title))
      .reverse()
    return { records: slice(own, query), total: own.length }
  },
  'GET /api/ai/project/message/query/unread/count': ({ me }): ReplyTo<typeof calls.getNoReadTotal> =>
    unreadOf(me),
  'POST /api/ai/project/message/query/content': (ask): ReplyTo<typeof calls.queryContent> => ({
    records: slice([...conversationIn(ask, ask.body.conversation_id).said].reverse(), ask.body),
  }),
  'GET /api/ai/project/message/query/content/one': (ask): ReplyTo<typeof calls.getIncompleteMessage> =>
    messageIn(ask, ask.query.messageId).message,
  'POST /api/ai/project/message/update/read/status': (ask) => {
    // Collects the conversations so that each one is reported once, after all marks are set. Five
    // messages from two conversations make two calls of `tellOwner`.
    const touched = new Set<Conversation>()
    // The ids come as a bare array, read from `sent`; anything else counts as no ids.
    for (const id of Array.isArray(ask.sent) ? ask.sent : []) {
      const found = findMessage(id)
      // Unknown, foreign and already read messages are passed over without a refusal, so one stale
      // id does not stop the rest.
      if (found?.conversation.ownerId !== ask.me.id || found.message.messageReadStatus === 1) continue
      found.message.messageReadStatus = 1
      touched.add(found.conversation)
    }
    touched.forEach(tellOwner)
  },
  'GET /api/ai/project/message/update/status': (ask) => {
    messageIn(ask, ask.query.messageId).message.messageStatus = numberOf(ask.query.status)
  },
  'GET /api/ai/project/query/config/list': (): ReplyTo<typeof calls.getDefaultList> => [
    ...[
      '近7天出勤人数',
      '现在有哪些工种在场？',
      '塔吊现在的载重',
      '近30天设备报警',
      '还有哪些整改没有完成？',
      '明天的天气适合吊装吗？',
    ].map((query) => ({ type: 'zly', query })),
    ...['今天项目上有哪些安全风险？', '塔吊的最近一次数据'].map((query) => ({ type: 'aqy', query })),
  ],
  'POST /api/ai/project/message/streaming': stream,
  'POST /api/ai/project/message/upload/img': ({ me, files }) =>
    me && files[0] ? storeFile(files[0]) : refuse('没有收到照片'),

  'POST /api/plan/task/sch/list': ({ me }): ReplyTo<typeof ScheduledTask.SchTask> =>
    schedulesOf(me).map(recordOf),
  'POST /api/plan/task/sch/add/with/ai': (ask): ReplyTo<typeof ScheduledTask.AddTask> => {
    // Called only for its refusal: a schedule may be made only from a message in one's own
    // conversation.
    messageIn(ask, ask.body.aiQueryId)
    return recordOf(schedule(ask.me, ask.body.aiQueryId, settingsIn(ask)) ?? refuse('消息不存在'))
  },
  'POST /api/plan/task/sch/info': (ask): ReplyTo<typeof ScheduledTask.TaskInfo> => {
    const found = scheduleIn(ask)
    const { recordInfoJson, deliveries } = found
    return { ...recordOf(found), recordInfoJson, pushRecordVoList: deliveries }
  },
  'POST /api/plan/task/sch/update': (ask): ReplyTo<typeof ScheduledTask.UpdateTask> =>
    recordOf(Object.assign(ownIn(ask), settingsIn(ask))),
  'POST /api/plan/task/sch/del': (ask) => removeSchedule(ownIn(ask)),
  'POST /api/plan/task/add/with/ai': addTaskOf,
})
