import { numberOf, refuse, textOf } from '../answers.ts'
import { conversations } from './messagingDialogs.ts'
import { tellPlan } from './messagingNews.ts'
import {
  isOver,
  isOverdue,
  plansOf,
  plans,
  stepOf,
  steps,
  subTasksOf,
  taskOf,
  tasks,
  tasksOf,
  type Task,
} from './messagingPlans.ts'
import { since } from './messagingSync.ts'
import { timeText } from './time.ts'

type Query = Record<string, unknown>

const filled = (value: unknown) => Boolean(textOf(value)) && textOf(value) !== '0'

/** Somebody's tasks in a project: all of its plans, of one plan or of a main task; without any of them, their own. */
function inScope(userId: number, currentProject: string, { planId, projectId, parentId }: Query): Task[] {
  const plans = plansOf(userId, textOf(projectId) || currentProject)
  if (filled(parentId)) {
    const planIds = new Set(plans.map(({ id }) => id))
    return subTasksOf(numberOf(parentId)).filter((task) => planIds.has(task.planId))
  }
  const all = plans
    .filter(({ id }) => !filled(planId) || id === numberOf(planId))
    .flatMap(({ id }) => tasksOf(id))
  if (filled(planId) || filled(projectId)) return all
  return all.filter(({ taskUser }) => taskUser.some((one) => one.userId === userId))
}

/** The tasks that a list asks for; whatever counts tasks asks here, too. */
export function findTasks(userId: number, currentProject: string, query: Query, changedSince = 0): Task[] {
  const [status, statusName, name] = [query.status, query.statusName, query.taskName].map(textOf)
  const [from = '', to = ''] = Array.isArray(query.time) ? query.time.map(textOf) : []
  return inScope(userId, currentProject, query).filter(
    (task) =>
      since(task.changed, changedSince) &&
      (!name || task.name.includes(name)) &&
      (!status || stepOf(task)?.status === status) &&
      (!statusName || stepOf(task)?.name === statusName) &&
      (query.taskOverdue !== true || isOverdue(task)) &&
      (!from || (!!task.startTime && !!task.endTime && task.startTime <= to && task.endTime >= from)),
  )
}

export const countsOf = (found: readonly Task[]) => ({
  allCount: found.length,
  completeCount: found.filter(isOver).length,
  overdueCount: found.filter(isOverdue).length,
  pendingCount: found.filter((task) => stepOf(task)?.status === 'start').length,
  progressCount: found.filter((task) => stepOf(task)?.status === 'progress').length,
})

/** A main task spans its sub-tasks: whichever is changed, the others follow. Gives those that did. */
export function alignTimes(task: Task): Task[] {
  const { startTime, endTime } = task
  const main = tasks.get(task.parentId)
  if (main) {
    if (!startTime || !endTime) return []
    const before = `${main.startTime}${main.endTime}`
    main.startTime = main.startTime && main.startTime < startTime ? main.startTime : startTime
    main.endTime = main.endTime && main.endTime > endTime ? main.endTime : endTime
    return before === `${main.startTime}${main.endTime}` ? [] : [main]
  }
  return subTasksOf(task.id).filter((sub) => {
    const before = `${sub.startTime}${sub.endTime}`
    if (!sub.endTime) return false
    if (!startTime || !endTime) Object.assign(sub, { startTime: null, endTime: null })
    else {
      if (!sub.startTime || sub.startTime < startTime || sub.startTime > endTime) sub.startTime = startTime
      if (sub.endTime > endTime || sub.endTime < startTime) sub.endTime = endTime
    }
    return before !== `${sub.startTime}${sub.endTime}`
  })
}

/** Notes a change of a task and tells those who work on its plan. */
export function taskChanged(task: Task, by: number, action = 'update') {
  task.changed = Date.now()
  const plan = plans.get(task.planId)
  if (!plan) return
  plan.changed = Date.now()
  tellPlan(plan, 'planTask', action, by, (userId) => taskOf(task, userId))
}

/** Puts a task into a step; the last ones complete it. */
export function toStep(task: Task, flowItemId: unknown) {
  if (flowItemId === undefined) return
  const step = steps.find(({ id }) => id === numberOf(flowItemId)) ?? refuse('任务状态不存在')
  task.stepId = step.id
  task.completeTime = step.status === 'end' ? (task.completeTime ?? timeText()) : null
}

/** Files that were taken off their task; in its chat they stay. */
const removedFiles = new Set<number>()

/** What has been sent into a task's chat, or attached to it, which is the same. */
export const filesOf = ({ id: taskId, dialogId }: Task) =>
  (conversations.get(dialogId)?.said ?? [])
    .filter(({ id, type }) => type === 'file' && !removedFiles.has(id))
    .map(({ id, msg }) => {
      const [name, ext] = [textOf(msg.name), textOf(msg.ext)]
      const path = textOf(msg.path)
      return {
        id,
        taskId,
        name: ext && !name.endsWith(`.${ext}`) ? `${name}.${ext}` : name,
        ext,
        size: numberOf(msg.size),
        path,
        thumb: msg.type === 'img' ? textOf(msg.thumb) || path : '',
      }
    })

/** Takes a file off its task, and tells which that was. */
export function removeFile(fileId: number): Task | undefined {
  const owner = [...tasks.values()].find(
    (task) => task.dialogId && filesOf(task).some(({ id }) => id === fileId),
  )
  if (owner) removedFiles.add(fileId)
  return owner
}
