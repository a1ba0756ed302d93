import { answers, numberOf, refuse, slice, textOf, type Ask } from '../answers.ts'
import {
  addTask,
  columns,
  columnsOf,
  goneSince,
  planOf,
  plans,
  plansOf,
  removePlan,
  removeTask,
  steps,
  taskOf,
  tasks,
  tasksOf,
  type Order,
  type Plan,
  type Task,
} from '../site/messagingPlans.ts'
import { tellPlan } from '../site/messagingNews.ts'
import { since, stampsOf } from '../site/messagingSync.ts'
import { timeText } from '../site/time.ts'
import { currentMembership } from '../site/memberships.ts'

const idOf = ({ me }: Ask) => Number(me.id)
const ownPlans = (ask: Ask) => plansOf(idOf(ask), currentMembership(ask.me)?.projectId ?? '')

function planIn(ask: Ask): Plan {
  const planId = numberOf(ask.body.planId)
  const plan = plans.get(planId)
  return plan?.userIdList.includes(idOf(ask)) ? plan : refuse('计划不存在或已被删除', -4001, { planId })
}

function taskIn(ask: Ask, id: unknown = ask.body.taskId): Task {
  const taskId = numberOf(id)
  return tasks.get(taskId) ?? refuse('任务不存在或已被删除', -4002, { taskId, force: 0 })
}

/** Notes a change of a task and tells those who work on the plan. */
function changed(ask: Ask, task: Task, action: string) {
  task.changed = Date.now()
  const plan = plans.get(task.planId)
  if (plan) {
    plan.changed = Date.now()
    tellPlan(plan, 'planTask', action, idOf(ask), (userId) => taskOf(task, userId))
  }
  return taskOf(task, idOf(ask))
}

function listTasks(ask: Ask) {
  const { body } = ask
  const [updated, deleted] = stampsOf(body.timerange)
  const own = new Set(ownPlans(ask).map(({ id }) => id))
  const status = textOf(body.status)
  const rows = [...tasks.values()].filter(
    (task) =>
      own.has(task.planId) &&
      (!numberOf(body.planId) || task.planId === numberOf(body.planId)) &&
      (!numberOf(body.parentId) || task.parentId === numberOf(body.parentId)) &&
      task.name.includes(textOf(body.taskName)) &&
      (!status || steps.find(({ id }) => id === task.stepId)?.status === status) &&
      since(task.changed, updated),
  )
  const current = numberOf(body.current, 1)
  const size = numberOf(body.size, 100)
  return {
    records: slice(rows, { current, size }).map((task) => taskOf(task, idOf(ask))),
    total: rows.length,
    to: Math.min(rows.length, current * size),
    size,
    current,
    pages: Math.ceil(rows.length / size),
    ...(current === 1 && { current_page: 1, deleted_id: goneSince('task', deleted) }),
  }
}

/** The fields of a task that a person may set. */
function orderOf(ask: Ask): Partial<Order> {
  const { name, columnId, times, priorityLevel, owner, assist, content } = ask.body
  const [start, end] = Array.isArray(times) ? (times as unknown[]) : []
  const people = (ids: unknown, role: number) =>
    (Array.isArray(ids) ? ids : []).map((id) => ({ userId: numberOf(id), owner: role }))
  const users = [...people(owner, 1), ...people(assist, 0)]
  return {
    ...(name !== undefined && { name: textOf(name) || refuse('请输入任务名称') }),
    ...(columnId !== undefined && { columnId: numberOf(columnId) }),
    ...(times !== undefined && { startTime: textOf(start) || null, endTime: textOf(end) || null }),
    ...(priorityLevel !== undefined && { priorityLevel: numberOf(priorityLevel, 3) }),
    ...(content !== undefined && { content: textOf(content) }),
    ...(users.length && { taskUser: users }),
  }
}

function edit(ask: Ask) {
  const task = taskIn(ask)
  const stepId = numberOf(ask.body.flowItemId, task.stepId)
  const ended = steps.find(({ id }) => id === stepId)?.status === 'end'
  Object.assign(task, orderOf(ask), {
    stepId,
    completeTime: ended ? (task.completeTime ?? timeText()) : null,
  })
  return changed(ask, task, 'update')
}

export default answers({
  'POST /api/plan/list': (ask) => {
    const { body } = ask
    const [updated, deleted] = stampsOf(body.timerange)
    const name = textOf((body.keys as { name?: unknown } | undefined)?.name)
    const all = ownPlans(ask)
    const rows = all.filter((plan) => plan.name.includes(name) && since(plan.changed, updated))
    return {
      records: rows.map((plan) => planOf(plan, idOf(ask))),
      total: rows.length,
      total_all: all.length,
      current: 1,
      pages: 1,
      current_page: 1,
      deleted_id: goneSince('plan', deleted),
    }
  },
  'POST /api/plan/one': (ask) => planOf(planIn(ask), idOf(ask)),
  'POST /api/plan/remove': (ask) => {
    const plan = planIn(ask)
    if (plan.ownerUserId !== idOf(ask)) refuse('只有负责人可以删除计划')
    removePlan(plan)
    tellPlan(plan, 'plan', 'delete', idOf(ask), () => ({ id: plan.id }))
  },
  'POST /api/plan/exit': (ask) => {
    const plan = planIn(ask)
    if (plan.ownerUserId === idOf(ask)) refuse('负责人不能退出计划')
    plan.userIdList = plan.userIdList.filter((userId) => userId !== idOf(ask))
  },
  'POST /api/plan/column/list': (ask) =>
    numberOf(ask.body.planId) ? columnsOf(planIn(ask).id) : ownPlans(ask).flatMap(({ id }) => columnsOf(id)),
  'POST /api/plan/column/delete': (ask) => {
    const column = columns.get(numberOf(ask.body.id)) ?? refuse('列不存在')
    const plan = plans.get(column.planId)
    for (const task of tasksOf(column.planId)) if (task.columnId === column.id) removeTask(task)
    columns.delete(column.id)
    if (plan) tellPlan(plan, 'planColumn', 'delete', idOf(ask), () => ({ id: column.id }))
  },

  'POST /api/plan/task/list': listTasks,
  'POST /api/plan/task/one': (ask) => taskOf(taskIn(ask), idOf(ask)),
  'POST /api/plan/task/content': (ask) => {
    const { id, content } = taskIn(ask)
    return { taskId: id, content }
  },
  'POST /api/plan/task/files': () => [],
  'POST /api/plan/task/flow': (ask) => {
    const { id, stepId } = taskIn(ask)
    return { taskId: id, flowItemId: stepId, autoAssign: 0, turns: steps }
  },
  'POST /api/plan/task/add': (ask) => {
    const planId = planIn(ask).id
    const own = { taskUser: [{ userId: idOf(ask), owner: 1 }] }
    return changed(ask, addTask({ ...own, name: '', ...orderOf(ask), planId }), 'add')
  },
  'POST /api/plan/task/addsub': (ask) => {
    const { id, planId, columnId, taskUser } = taskIn(ask)
    return changed(
      ask,
      addTask({ name: '', taskUser, ...orderOf(ask), planId, columnId, parentId: id }),
      'add',
    )
  },
  'POST /api/plan/task/edit': edit,
  'POST /api/plan/task/remove': (ask) => {
    const [first] = Array.isArray(ask.sent) ? (ask.sent as { id: unknown }[]) : []
    const task = taskIn(ask, first?.id)
    const plan = plans.get(task.planId)
    removeTask(task)
    if (plan) tellPlan(plan, 'planTask', 'delete', idOf(ask), () => ({ id: task.id }))
  },
})
