/*
 * Serves the alarm pages: the to-dos that alarms lead to, with their counts, handling and reviews,
 * and the notices of the alarms themselves. Both lists take the same way: keep what belongs to a
 * project that the person runs, apply the filters of the body, cut out one page and turn its rows
 * into the shape that the app reads. Handling changes the shared to-do, so the lists, the counts
 * and the notice of its alarm show it from then on.
 */
import type {
  AlarmNotice,
  AlarmTodo,
  reqAlarmCate,
  reqNoticePage,
  reqReviewList,
  reqTodoAudit,
  reqTodoList,
  reqTodoStats,
} from '@/utils/api/alarms'
import { answers, refuse, slice, textOf, type Ask, type ReplyTo } from '../answers.ts'
import {
  alarmCategories,
  categoriesOf,
  handle,
  levelOf,
  namesInCharge,
  reviewMethods,
  titleOf,
  todos,
  type Todo,
} from '../site/alarmTodos.ts'
import { alarms, type Alarm } from '../site/alarms.ts'
import { membershipsOf } from '../site/memberships.ts'
import { projectOf } from '../site/projects.ts'
import { timeText } from '../site/time.ts'

/** The calls name no project: a person sees what concerns those that they run. */
function sees({ me }: Ask) {
  // Only a membership with `identityType` 1 counts as running a project; a person without one gets
  // empty lists.
  const run = membershipsOf(me).filter(({ identityType }) => identityType === '1')
  return (projectId: string) => run.some((member) => member.projectId === projectId)
}

/**
 * Filters come as a list, a single value or not at all. `PENDING` becomes a list of one, and a
 * missing value an empty list, which `within` lets pass.
 */
const list = (value: unknown) => (Array.isArray(value) ? value.map(textOf) : value ? [textOf(value)] : [])
/** An empty list sets no limit. */
const within = (wanted: readonly string[], ...own: string[]) =>
  !wanted.length || own.some((one) => wanted.includes(one))

/**
 * Before a to-do is handled these are all undefined, and JSON leaves them out of the reply.
 */
const handled = ({ handling }: Todo) => ({
  processUserName: handling?.by,
  processTime: handling && timeText(handling.at),
  processResult: handling?.result,
  processImgList: handling?.photos,
})

const asTodo = (todo: Todo): AlarmTodo => ({
  id: todo.id,
  ruleName: todo.title,
  status: todo.status,
  approveMet: reviewMethods[todo.method],
  categoryCode: todo.categories.join(', '),
  alarmLevel: todo.level,
  alarmContent: todo.content,
  alarmTime: timeText(todo.at),
  projectName: projectOf(todo.projectId)?.name ?? '',
  postName: namesInCharge(todo.projectId),
  closedLoopReq: todo.wants,
  accessory: todo.files,
  ...handled(todo),
})

function asNotice(alarm: Alarm): AlarmNotice {
  const todo = todos.find((one) => one.alarm === alarm)
  const { device, text, at } = alarm
  return {
    id: alarm.id,
    ruleSubName: titleOf(alarm),
    todoId: todo?.id,
    categoryCode: categoriesOf(device).join(','),
    alarmLevel: levelOf(alarm),
    alarmContent: `${device.name}：${text}`,
    projectName: projectOf(device.projectId)?.name ?? '',
    postName: namesInCharge(device.projectId),
    createTime: timeText(at),
    ...(todo && handled(todo)),
  }
}

/**
 * A to-do of a project that the person doesn't run is refused just like one that doesn't exist.
 */
const todoIn = (ask: Ask, id: unknown) =>
  todos.find((todo) => todo.id === textOf(id) && sees(ask)(todo.projectId)) ?? refuse('待办不存在')

export default answers({
  'GET /api/alarm/operate/cate': (): ReplyTo<typeof reqAlarmCate> =>
    Object.entries(alarmCategories).map(([key, value]) => ({ key, value })),
  'GET /api/alarm/operate/alarm/statistics': (ask): ReplyTo<typeof reqTodoStats> => {
    const own = todos.filter(({ projectId }) => sees(ask)(projectId))
    // Only a status that occurs gets a row: two to-dos `PENDING` and one `REJECT` give two rows,
    // with 2 and 1.
    return [...new Set(own.map(({ status }) => status))].map((STA) => ({
      STA,
      count_num: own.filter(({ status }) => status === STA).length,
    }))
  },
  'POST /api/alarm/operate/alarm/list': (ask): ReplyTo<typeof reqTodoList> => {
    const { alarmIds, alarmContent, status, categoryCode, alarmLevel, approveMet } = ask.body
    // A to-do must pass every filter, but within one filter any of the wanted values will do.
    const found = todos.filter(
      (todo) =>
        sees(ask)(todo.projectId) &&
        within(list(alarmIds), todo.id) &&
        within(list(status), todo.status) &&
        within(list(categoryCode), ...todo.categories) &&
        within(list(alarmLevel), todo.level) &&
        within(list(approveMet), todo.method) &&
        (todo.title + todo.content).includes(textOf(alarmContent)),
    )
    // `slice` doesn't know the name `pageNo`, hence the new names. Page 2 of size 20 holds rows 21
    // to 40, while `total` counts all that were found.
    const page = slice(found, { page: ask.body.pageNo, size: ask.body.pageSize })
    return { records: page.map(asTodo), total: found.length }
  },
  'POST /api/alarm/operate/alarm/handle': (ask): ReplyTo<typeof reqTodoAudit> => {
    const todo = todoIn(ask, ask.body.id)
    // A rejected to-do may be handled again; in any other state but `PENDING` it is closed to this
    // call.
    if (todo.status !== 'PENDING' && todo.status !== 'REJECT') refuse('该待办已经处理')
    const result = textOf(ask.body.result)
    const photos = list(ask.body.imgs)
    // `wants` is a text that names what the handling must bring, a photo, a description or both.
    // All checks come before `handle`, so a refusal leaves the to-do as it was.
    if (todo.wants.includes('照片') && !photos.length) refuse('请上传图片')
    if (todo.wants.includes('描述') && !result.trim()) refuse('请输入处理描述')
    handle(todo, { by: ask.me.name, at: Date.now(), result, photos })
    return true
  },
  'GET /api/alarm/operate/handle/his/:id': (ask): ReplyTo<typeof reqReviewList> =>
    todoIn(ask, ask.params.id).reviews,
  'POST /api/alarm/operate/notification/list': (ask): ReplyTo<typeof reqNoticePage> => {
    // The level is called `alarmLev` here and `alarmLevel` in the list of to-dos.
    const { alarmId, alarmContent, categoryCode, alarmLev } = ask.body
    const found = alarms.filter(
      (alarm) =>
        sees(ask)(alarm.device.projectId) &&
        within(list(alarmId), alarm.id) &&
        within(list(categoryCode), ...categoriesOf(alarm.device)) &&
        within(list(alarmLev), levelOf(alarm)) &&
        (titleOf(alarm) + alarm.text).includes(textOf(alarmContent)),
    )
    const page = slice(found, { page: ask.body.pageNo, size: ask.body.pageSize })
    return { records: page.map(asNotice), total: found.length }
  },
})
