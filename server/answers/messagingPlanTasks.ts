/*
 * Answers the requests about tasks: listing, opening, adding, editing, moving and removing them,
 * along with their files, steps, change log and resources. Most of them first resolve the task
 * through taskIn, which demands membership of its plan, and the main changes then ask demand for
 * the right in question. Fields from the request become a partial task in orderOf, which is merged
 * into the shared task or handed to addTask. After a change the log is written, a main task is
 * announced again where a sub-task is concerned, and the caller gets the task as taskOf shows it
 * to them.
 */
import '../site/messaging.ts'
import type { TaskResource } from '@/store/modules/plan'
import type { dynamicsDetail, reqStatisticsList, rescourceName } from '@/utils/api/plans'
import type * as calls from '@/store/modules/plan/api/tasks'
import { answers, numberOf, recordsOf, refuse, slice, textOf, type Ask, type ReplyTo } from '../answers.ts'
import { currentMembership } from '../site/memberships.ts'
import { enter } from '../site/messagingDialogs.ts'
import { tellPlan } from '../site/messagingNews.ts'
import {
  addTask,
  columns,
  goneSince,
  ownersOf,
  plans,
  priorities,
  removeTask,
  stepOf,
  steps,
  taskChat,
  taskOf,
  tasks,
  type Order,
  type Task,
} from '../site/messagingPlans.ts'
import { stampsOf } from '../site/messagingSync.ts'
import { personOf } from '../site/people.ts'
import { logOf, noteChange } from '../site/planLog.ts'
import { resourceNames } from '../site/planResources.ts'
import { demand } from '../site/planRights.ts'
import { alignTimes, filesOf, findTasks, removeFile, taskChanged, toStep } from '../site/planTasks.ts'

const idOf = ({ me }: Ask) => Number(me.id)
const projectOf = (ask: Ask) => currentMembership(ask.me)?.projectId ?? ''

/**
 * A missing task and a task in a plan the caller doesn't belong to get the same refusal, so the
 * answer doesn't reveal which it was. The id comes from the body unless one is passed in, as
 * remove does for each entry of its list.
 */
function taskIn(ask: Ask, id: unknown = ask.body.taskId): Task {
  const taskId = numberOf(id)
  const task = tasks.get(taskId)
  const isMember = task && plans.get(task.planId)?.userIdList.includes(idOf(ask))
  return isMember ? task : refuse('任务不存在或已被删除', -4002, { taskId, force: 0 })
}

/**
 * Goes last in a request, since both the news and the returned task should show the finished
 * state. It writes no log entry; callers do that themselves through noteChange.
 */
function changed(ask: Ask, task: Task, action = 'update') {
  taskChanged(task, idOf(ask), action)
  return taskOf(task, idOf(ask))
}

/** A main task counts its sub-tasks. */
function tellMain({ parentId }: Task) {
  // A parentId that names no task ends here without news, so this may be called for main tasks and
  // sub-tasks alike.
  const main = tasks.get(parentId)
  if (main) taskChanged(main, 0)
}

function listTasks(ask: Ask): ReplyTo<typeof calls.taskList> {
  const { body } = ask
  // The first stamp limits the rows to what has changed, the second selects the ids of deleted
  // tasks.
  const [updated, deleted] = stampsOf(body.timerange)
  const rows = findTasks(idOf(ask), projectOf(ask), body, updated)
  const current = numberOf(body.current, 1)
  const size = numberOf(body.size, 100)
  // The totals count all rows found, not just the page. With 230 rows and a size of 100, page 3
  // gives pages = 3 and to = min(230, 300) = 230. The deleted ids go out with the first page
  // alone, so that a client reading several pages gets them once.
  return {
    records: slice(rows, { current, size }).map((task) => taskOf(task, idOf(ask))),
    total: rows.length,
    to: Math.min(rows.length, current * size),
    current,
    pages: Math.ceil(rows.length / size),
    ...(current === 1 && { current_page: 1, deleted_id: goneSince('task', deleted) }),
  }
}

/** Times come with or without their seconds. */
const moment = (value: unknown) => {
  // A text like "YYYY-MM-DD HH:mm" has 16 characters and gets ":00" appended; a longer one stays
  // as it is, and an empty one becomes null.
  const text = textOf(value)
  return text.length === 16 ? `${text}:00` : text || null
}

/**
 * Keeps the other columns of a row as they were sent, but makes the amount and the price real
 * numbers.
 */
const resourcesIn = (value: unknown) =>
  recordsOf(value).map((row) => ({
    ...row,
    number: numberOf(row.number),
    unitPrice: numberOf(row.unitPrice),
  })) as unknown as TaskResource[]

/**
 * The role is stored as a number beside each person: 1 for those in charge and 0 for those who
 * assist. Anything but a list counts as nobody.
 */
const peopleIn = (ids: unknown, owner: number) =>
  (Array.isArray(ids) ? ids : []).map((id) => ({ userId: numberOf(id), owner }))

/** The fields of a task that a person may set. Who isn't named in one role keeps the other. */
function orderOf({ body }: Ask, before?: Task): Partial<Order> {
  // A field left undefined wasn't sent and must not appear in the result, because edit assigns the
  // result over the existing task. Spreading false adds no key, which is what the conditions below
  // rely on.
  const { name, columnId, times, priorityLevel, owner, assist, content } = body
  const { loop, income, quantityDescription, resourceParamList, relatedFunctions } = body
  const [start, end] = Array.isArray(times) ? (times as unknown[]) : []
  if (columnId && !columns.has(numberOf(columnId))) refuse('列表已被删除')
  // People already on the task in that role; a new task has no earlier state and so gives an empty
  // list.
  const present = (role: number) => before?.taskUser.filter((one) => one.owner === role) ?? []
  // Both roles share one taskUser list, so a request naming only the owners has to carry the
  // present assistants over, or assigning the list would drop them.
  const users = [
    ...(owner === undefined ? present(1) : peopleIn(owner, 1)),
    ...(assist === undefined ? present(0) : peopleIn(assist, 0)),
  ]
  // A priority without a usable number falls back to 3. A related link without an id gets one from
  // the clock plus its position, so that two links made in the same millisecond still differ:
  // position 0 and position 1 end in different digits.
  return {
    ...(name !== undefined && { name: textOf(name).trim() || refuse('请输入任务名称') }),
    ...(columnId !== undefined && columnId && { columnId: numberOf(columnId) }),
    ...(times !== undefined && { startTime: moment(start), endTime: moment(end) }),
    ...(priorityLevel !== undefined && { priorityLevel: numberOf(priorityLevel, 3) }),
    ...(content !== undefined && { content: textOf(content) }),
    ...(loop !== undefined && { loop: textOf(loop) }),
    ...(income !== undefined && { income: textOf(income) }),
    ...(quantityDescription !== undefined && { quantityDescription: textOf(quantityDescription) }),
    ...(resourceParamList !== undefined && { resources: resourcesIn(resourceParamList) }),
    ...(relatedFunctions !== undefined && {
      relatedFunctions: recordsOf(relatedFunctions).map((link, at) => ({
        ...link,
        id: textOf(link.id) || `${Date.now()}${at}`,
      })) as unknown as Task['relatedFunctions'],
    }),
    ...((owner !== undefined || assist !== undefined) && { taskUser: users }),
  }
}

/**
 * A task without an end counts as having no time, even if it has a start, so the log shows an
 * empty text for it.
 */
const span = ({ startTime, endTime }: Task) => (endTime ? `${startTime ?? ''} ~ ${endTime}` : '')

/** What the log tells of a change: the old value and the new one. */
const told: [detail: string, value: (task: Task) => string | number | null | undefined][] = [
  ['修改任务标题', ({ name }) => name],
  ['修改任务状态', (task) => stepOf(task)?.name],
  ['修改任务优先级', ({ priorityLevel }) => priorities[priorityLevel - 1]?.name],
  ['修改任务时间', span],
  ['修改收入', ({ income }) => income],
  ['修改工程量描述', ({ quantityDescription }) => quantityDescription],
]
/**
 * These values are long or nested, so the log says only that they changed, without old and new.
 * They are compared as JSON, because a resent list is a new object even when its content is the
 * same.
 */
const concerned: [detail: string, value: (task: Task) => unknown][] = [
  ['修改任务描述', ({ content }) => content],
  ['修改重复周期', ({ loop }) => loop],
  ['修改资源', ({ resources }) => resources],
  ['修改关联功能', ({ relatedFunctions }) => relatedFunctions],
]
/**
 * For people the log keeps the ids now in the role, not those who were there before.
 */
const named: [detail: string, role: number][] = [
  ['修改负责人', 1],
  ['修改协助人员', 0],
]

/**
 * Needs a copy of the task taken before the change; passing the same object twice would find no
 * differences. It may write several log entries for one request, one for each field that differs.
 */
function noteDifferences(before: Task, task: Task, userId: number) {
  for (const [detail, value] of told) {
    // Undefined becomes null on both sides, so a value that was missing before and after isn't
    // taken for a change.
    const change = [value(before) ?? null, value(task) ?? null]
    if (change[0] !== change[1]) noteChange({ task, userId, detail, record: { change } })
  }
  for (const [detail, value] of concerned)
    if (JSON.stringify(value(before)) !== JSON.stringify(value(task))) noteChange({ task, userId, detail })
  for (const [detail, role] of named) {
    // Narrows the mixed list to one role, so a new assistant doesn't show up as a change of the
    // person in charge.
    const idsIn = ({ taskUser }: Task) =>
      taskUser.filter(({ owner }) => owner === role).map((one) => one.userId)
    const ids = idsIn(task)
    // Lists are compared as joined texts: [3, 5] gives "3,5". The order matters too, so [5, 3]
    // counts as a change.
    if (String(ids) !== String(idsIn(before))) noteChange({ task, userId, detail, record: { userId: ids } })
  }
}

function edit(ask: Ask): ReplyTo<typeof calls.editTask> {
  const task = taskIn(ask)
  const isStepOnly = ask.body.flowItemId !== undefined
  demand(isStepOnly ? 'taskStatus' : 'taskUpdate', idOf(ask), plans.get(task.planId), task)
  // A shallow copy is enough for the fields merged below, since orderOf supplies new lists and the
  // assignment replaces the old ones instead of altering them.
  const before = { ...task }
  Object.assign(task, orderOf(ask, task))
  toStep(task, ask.body.flowItemId)
  // New times may reach other tasks as well; alignTimes returns those it touched, and each is
  // announced on its own.
  if (ask.body.times !== undefined) for (const other of alignTimes(task)) taskChanged(other, 0)
  // Runs after the fields, the step and the times are settled, so that the log compares the final
  // state with the copy.
  noteDifferences(before, task, idOf(ask))
  tellMain(task)
  return changed(ask, task)
}

function add(ask: Ask): ReplyTo<typeof calls.addTask> {
  const plan = plans.get(numberOf(ask.body.planId))
  demand('taskAdd', idOf(ask), plan)
  const order = orderOf(ask)
  // orderOf refuses an empty name only if one was sent; this also catches a request with no name
  // at all.
  if (!order.name) refuse('请输入任务名称')
  // A task needs somebody in charge: if the request names nobody, the caller takes that role. An
  // empty list sent along is replaced too, because own is spread after order.
  const own = order.taskUser?.length ? {} : { taskUser: [{ userId: idOf(ask), owner: 1 }] }
  // The lowest comes first in its column.
  const top = numberOf(ask.body.top) ? { sort: -tasks.size } : {}
  // The empty name satisfies the type and is overwritten by the one in order, which was checked
  // above. The plan id comes last so that nothing before it can replace it.
  const task = addTask({ name: '', ...order, ...own, ...top, planId: plan!.id })
  toStep(task, ask.body.flowItemId)
  taskChat(task)
  for (const { name, owner, times } of recordsOf(ask.body.subtasks)) {
    // Only name, owner and times are taken from a sub-task, through the same checks as for a main
    // task. Its plan and column come from the main task, and so do its people if it names none.
    const sub = orderOf({ ...ask, body: { name, owner, times } })
    const place = { planId: task.planId, columnId: task.columnId, parentId: task.id }
    const taskUser = sub.taskUser?.length ? sub.taskUser : task.taskUser
    // Sub-tasks are announced before the main task, whose answer is built last and can therefore
    // count them.
    taskChanged(addTask({ ...sub, ...place, taskUser, name: sub.name ?? '' }), 0, 'add')
  }
  noteChange({ task, userId: idOf(ask), detail: '创建任务' })
  return changed(ask, task, 'add')
}

function addSub(ask: Ask): ReplyTo<typeof calls.addSubTask> {
  const main = taskIn(ask)
  demand('taskAdd', idOf(ask), plans.get(main.planId), main)
  const { id: parentId, planId, columnId, taskUser } = main
  // The order of the spreads decides: the people of the main task are a default that the request
  // may replace, while plan, column and parent come last and override whatever the request holds,
  // so a sub-task stays beside its main task.
  const task = addTask({ name: '', taskUser, ...orderOf(ask), planId, columnId, parentId })
  noteChange({ task, userId: idOf(ask), detail: '添加子任务', record: { change: ['', task.name] } })
  tellMain(task)
  // The id is repeated as subTaskId next to the usual fields of the task.
  return { ...changed(ask, task, 'add'), subTaskId: task.id }
}

function move(ask: Ask) {
  const task = taskIn(ask)
  const { body } = ask
  demand('taskMove', idOf(ask), plans.get(task.planId), task)
  const column = columns.get(numberOf(body.columnId))
  const plan = plans.get(numberOf(body.planId))
  // The caller has to belong to the target plan as well, and the column has to be one of that
  // plan. Without the second check a task could end up in a column its plan doesn't have.
  if (!plan?.userIdList.includes(idOf(ask)) || column?.planId !== plan.id) refuse('目标计划或列表不存在')
  // A function instead of a text, because the place is read twice: once before the assignment and
  // once after it, for the old and the new value in the log.
  const placeOf = () => `${plans.get(task.planId)?.name} / ${columns.get(task.columnId)?.name}`
  const before = placeOf()
  // If neither role is named the task keeps its people; naming one role alone replaces the whole
  // list, unlike an edit.
  const users = [...peopleIn(body.owner, 1), ...peopleIn(body.assist, 0)]
  Object.assign(task, {
    planId: plan!.id,
    columnId: column!.id,
    taskUser: users.length ? users : task.taskUser,
  })
  // The step is set after the move, when the task already belongs to its new plan.
  toStep(task, body.flowItemId)
  noteChange({ task, userId: idOf(ask), detail: '移动任务', record: { change: [before, placeOf()] } })
  changed(ask, task)
}

function remove(ask: Ask) {
  // The body is itself a list of entries with ids, hence sent instead of body.
  for (const { id } of recordsOf(ask.sent)) {
    const task = taskIn(ask, id)
    // Looked up before the removal, since the right has to be checked while the task is still
    // there and the news goes to this plan afterwards.
    const plan = plans.get(task.planId)
    demand('taskRemove', idOf(ask), plan, task)
    removeTask(task)
    if (plan) tellPlan(plan, 'planTask', 'delete', idOf(ask), () => ({ id: task.id }))
    // Comes after the removal, so the main task no longer counts the one that is gone.
    tellMain(task)
  }
}

/**
 * Gives one row for each resource, so a task without resources contributes nothing to the
 * statistics.
 */
const rowsOf = (task: Task) => {
  const { name, stepId: _, ...rest } = task
  // Levels start at 1 and the list at 0: level 1 reads entry 0. A level outside the list gives
  // null for name and colour.
  const level = priorities[rest.priorityLevel - 1]
  // A step is written as its status and its name joined by a bar; a task without a step gives
  // null.
  const step = stepOf(task)
  return task.resources.map((resource) => ({
    ...resource,
    resourceName: resource.name,
    num: resource.number,
    taskName: name,
    personCharge: personOf(ownersOf(task)[0])?.name ?? null,
    flowItemName: step ? `${step.status}|${step.name}` : null,
    priorityName: level?.name ?? null,
    priorityColor: level?.color ?? null,
  }))
}

export default answers({
  'POST /api/plan/task/list': listTasks,
  'POST /api/plan/task/one': (ask): ReplyTo<typeof calls.taskOne> => {
    const task = taskIn(ask)
    // Not every task need have a conversation, so entering it depends on the result.
    const chat = taskChat(task)
    // Whoever opens a task may talk about it.
    if (chat) enter(chat, idOf(ask))
    return taskOf(task, idOf(ask))
  },
  'POST /api/plan/task/content': (ask): ReplyTo<typeof calls.taskContent> => {
    const { id, content } = taskIn(ask)
    return { taskId: id, content }
  },
  'POST /api/plan/task/files': (ask): ReplyTo<typeof calls.taskFileList> => filesOf(taskIn(ask)),
  'POST /api/plan/task/files/remove': (ask) => {
    const fileId = numberOf(ask.body.fileId)
    const task = removeFile(fileId) ?? refuse('附件不存在或已被删除')
    noteChange({ task, userId: idOf(ask), detail: '删除附件' })
    const plan = plans.get(task.planId)
    if (plan) tellPlan(plan, 'planTask', 'filedelete', idOf(ask), () => ({ id: fileId }))
  },
  'POST /api/plan/task/flow': (ask): ReplyTo<typeof calls.taskFlow> => {
    // Without a task id, as for a task still being written, the answer holds zeros and the full
    // list of steps to choose from.
    const task = numberOf(ask.body.taskId) ? taskIn(ask) : undefined
    return { taskId: task?.id ?? 0, flowItemId: task?.stepId ?? 0, autoAssign: 0, turns: steps }
  },
  'POST /api/plan/task/add': add,
  'POST /api/plan/task/addsub': addSub,
  'POST /api/plan/task/edit': edit,
  'POST /api/plan/task/move': move,
  'POST /api/plan/task/remove': remove,

  'POST /api/plan/log/list': (ask): ReplyTo<typeof dynamicsDetail> => {
    const [planId, taskId] = [numberOf(ask.body.planId), numberOf(ask.body.taskId)]
    // With a task id, membership is checked through the task; otherwise the plan itself has to
    // include the caller.
    if (taskId) taskIn(ask)
    else if (!plans.get(planId)?.userIdList.includes(idOf(ask)))
      refuse('计划不存在或已被删除', -4001, { planId })
    const all = logOf(planId, taskId)
    const [current, size] = [numberOf(ask.body.current, 1), numberOf(ask.body.size, 20)]
    // 45 entries at the usual 20 per page make 3 pages.
    const pages = Math.ceil(all.length / size)
    return { records: slice(all, { current, size }), current, pages, total: all.length }
  },
  'POST /api/plan/resource/list': ({ body }): ReplyTo<typeof rescourceName> =>
    resourceNames(textOf(body.resourceType)),
  'POST /api/plan/resource/statistics': (ask): ReplyTo<typeof reqStatisticsList> =>
    numberOf(ask.body.taskId)
      ? rowsOf(taskIn(ask))
      : findTasks(idOf(ask), projectOf(ask), {
          ...ask.body,
          projectId: ask.body.projectId || projectOf(ask),
        }).flatMap(rowsOf),
})
