/*
 * Keeps plans, columns and tasks in maps in memory and shapes them into the rows that a given user
 * receives. addTask and removeTask keep the list of sub-tasks in step with the task map, so tasks
 * should come and go through them. Removals are also noted with their time, which goneSince reads
 * for a sync. Chats are kept elsewhere; a plan or task holds just the dialogId that planChat or
 * taskChat writes back.
 */
import type { ArrivingPlan, ArrivingTask } from '../../src/store/modules/plan/index.ts'
import type { RelatedFunctionLink, TaskResource } from '../../src/store/modules/plan/index.ts'
import type { PlanRight } from '../../src/utils/api/plans.ts'
import { conversations, found, nextId } from './messagingDialogs.ts'
import { since } from './messagingSync.ts'
import { timeText } from './time.ts'

/**
 * Several steps may share a status: both 4 and 5 are 'end', so isOver holds for cancelled tasks
 * too. The numbers in turns are ids of steps in the same list.
 */
interface Step {
  id: number
  name: string
  status: 'start' | 'progress' | 'test' | 'end'
  turns: number[]
}

/** The steps that every task goes through. */
export const steps: Step[] = [
  { id: 1, name: '待处理', status: 'start', turns: [2, 5] },
  { id: 2, name: '进行中', status: 'progress', turns: [1, 3, 4, 5] },
  { id: 3, name: '待验收', status: 'test', turns: [2, 4] },
  { id: 4, name: '已完成', status: 'end', turns: [2] },
  { id: 5, name: '已取消', status: 'end', turns: [1] },
]

/**
 * taskOf matches priority with a task's priorityLevel; a level that isn't listed leaves the name
 * and color undefined.
 */
export const priorities = [
  { priority: 1, name: '重要且紧急', color: '#ED4014', days: 1 },
  { priority: 2, name: '重要不紧急', color: '#F16B62', days: 3 },
  { priority: 3, name: '紧急不重要', color: '#19C919', days: 7 },
  { priority: 4, name: '不重要不紧急', color: '#2D8CF0', days: 14 },
]

export interface Column {
  id: number
  planId: number
  name: string
  sort: number
  color: string
}

export interface Task {
  id: number
  planId: number
  columnId: number
  /**
   * 0 marks a main task; otherwise the id of the task that this one is a part of.
   */
  parentId: number
  dialogId: number
  name: string
  content: string
  /**
   * Times are text as timeText writes it, and isOverdue compares them as text, so they must all
   * have the same format.
   */
  startTime: string | null
  endTime: string | null
  completeTime: string | null
  archivedTime: string | null
  stepId: number
  priorityLevel: number
  taskUser: { userId: number; owner: number }[]
  loop: string | number | null
  income: string | number | null
  quantityDescription: string | null
  resources: TaskResource[]
  relatedFunctions: RelatedFunctionLink[]
  sort: number
  createTime: string
  /**
   * Milliseconds, unlike the text times above; taskOf leaves it out of what it returns.
   */
  changed: number
}

export interface Plan {
  id: number
  projectId: string
  name: string
  desc: string
  remark: string
  planType: 'L' | 'P'
  ownerUserId: number
  /**
   * plansOf shows a plan only to users in this list, its owner included.
   */
  userIdList: number[]
  dialogId: number
  /** Who pinned it, and when. */
  tops: Map<number, string>
  /** Which roles may do what. */
  permissions: Record<PlanRight, number[]>
  createTime: string
  changed: number
}

export const plans = new Map<number, Plan>()
export const columns = new Map<number, Column>()
export const tasks = new Map<number, Task>()
/** The sub-tasks of each task that has some. */
const subTasks = new Map<number, Task[]>()
/** What is gone, and when. */
const gone: { kind: 'plan' | 'task'; id: number; at: number }[] = []

/**
 * A stamp of 0 means a first sync, which has nothing to forget. Otherwise since allows a second of
 * overlap: stamp 100 takes removals from 99 000 ms on, so an id may be reported twice.
 */
export const goneSince = (kind: 'plan' | 'task', stamp: number) =>
  stamp ? gone.filter((one) => one.kind === kind && since(one.at, stamp)).map(({ id }) => id) : []

export function removePlan(plan: Plan) {
  plans.delete(plan.id)
  // A Map can lose entries while its values are walked. Sub-tasks that removeTask deletes along
  // with their parent are then not reached again, so each is noted as gone once.
  for (const column of columns.values()) if (column.planId === plan.id) columns.delete(column.id)
  for (const task of tasks.values()) if (task.planId === plan.id) removeTask(task)
  gone.push({ kind: 'plan', id: plan.id, at: Date.now() })
}

export function removeTask(task: Task) {
  // The spread makes a list of its own, so the sub-task lists can be replaced during the loop. It
  // goes one level down, to the direct sub-tasks.
  for (const one of [task, ...subTasksOf(task.id)]) {
    tasks.delete(one.id)
    const siblings = subTasksOf(one.parentId).filter((other) => other !== one)
    // Main tasks have parentId 0 and stand in no list, so there is nothing to update for them.
    if (one.parentId) subTasks.set(one.parentId, siblings)
    gone.push({ kind: 'task', id: one.id, at: Date.now() })
  }
}

export const subTasksOf = (taskId: number): readonly Task[] => subTasks.get(taskId) ?? []
/**
 * Includes sub-tasks; planOf filters them out itself.
 */
export const tasksOf = (planId: number) => [...tasks.values()].filter((task) => task.planId === planId)
export const columnsOf = (planId: number) =>
  [...columns.values()].filter((column) => column.planId === planId).sort((a, b) => a.sort - b.sort)
export const plansOf = (userId: number, projectId: string) =>
  [...plans.values()].filter((plan) => plan.projectId === projectId && plan.userIdList.includes(userId))

export const stepOf = ({ stepId }: Task) => steps.find(({ id }) => id === stepId)
export const isOver = (task: Task) => stepOf(task)?.status === 'end'
/**
 * Tasks without an end time, and those completed or cancelled, are never overdue.
 */
export const isOverdue = (task: Task) => !isOver(task) && !!task.endTime && task.endTime < timeText()
export const ownersOf = ({ taskUser }: Task) => taskUser.filter(({ owner }) => owner).map((one) => one.userId)

/**
 * Gives 0 when there is nothing to count, where the division would give NaN.
 */
const percent = (part: number, all: number) => (all ? Math.round((part / all) * 100) : 0)

/** A plan as a member sees it. */
export function planOf(plan: Plan, userId: number) {
  // Sub-tasks don't count towards the progress of a plan.
  const main = tasksOf(plan.id).filter(({ parentId }) => !parentId)
  const done = main.filter(({ completeTime }) => completeTime)
  // Only those with owner 1 have a task as theirs; helpers, with 0, don't.
  const isMine = ({ taskUser }: Task) => taskUser.some((one) => one.owner === 1 && one.userId === userId)
  // tops holds everybody's pins, so the reader gets only their own as topTime. changed goes out as
  // the text updateTime.
  const { tops, permissions: _, changed: __, ...rest } = plan
  return {
    ...rest,
    userId: plan.ownerUserId,
    owner: plan.ownerUserId === userId ? 1 : 0,
    planUser: plan.userIdList.map((member) => ({
      userId: member,
      owner: member === plan.ownerUserId ? 1 : 0,
    })),
    topTime: tops.get(userId) ?? '',
    archivedTime: null,
    archivedUserId: null,
    updateTime: timeText(plan.changed),
    taskNum: main.length,
    taskComplete: done.length,
    taskPercent: percent(done.length, main.length),
    taskMyNum: main.filter(isMine).length,
    taskMyComplete: done.filter(isMine).length,
    taskMyPercent: percent(done.filter(isMine).length, main.filter(isMine).length),
  } satisfies ArrivingPlan
}

/** A task as somebody sees it. */
export function taskOf(task: Task, userId: number) {
  // Content, step and resources are taken out because they go out under other names, content as
  // both desc and remark.
  const { stepId, content, resources, changed: _, ...rest } = task
  const step = stepOf(task)
  const plan = plans.get(task.planId)
  const level = priorities.find(({ priority }) => priority === task.priorityLevel)
  // 1 is an owner, 0 a helper, and undefined somebody who doesn't work on it; so owner and assist
  // must compare with === rather than test for truth.
  const role = task.taskUser.find((one) => one.userId === userId)?.owner
  const subs = subTasksOf(task.id)
  // A task that is over has 100 percent whatever its sub-tasks say; otherwise it is the share of
  // them that are over, 0 if there are none.
  return {
    ...rest,
    desc: content,
    remark: content,
    planName: plan?.name ?? '',
    planType: plan?.planType,
    columnName: columns.get(task.columnId)?.name ?? '',
    flowItemId: stepId,
    flowItemName: `${step?.status}|${step?.name}`,
    owner: role === 1 ? 1 : 0,
    assist: role === 0 ? 1 : null,
    taskUser: task.taskUser.map((one) => ({ ...one, taskId: task.id })),
    priorityName: level?.name,
    priorityColor: level?.color,
    taskResourceList: resources,
    overdue: isOverdue(task),
    taskLevel: task.parentId ? 1 : 0,
    subNum: subs.length,
    subComplete: subs.filter(isOver).length,
    percent: isOver(task) ? 100 : percent(subs.filter(isOver).length, subs.length),
    msgNum: 0,
    fileNum: (conversations.get(task.dialogId)?.said ?? []).filter(({ type }) => type === 'file').length,
  } satisfies ArrivingTask
}

export type Order = Partial<Task> & Pick<Task, 'planId' | 'name'>

export function addTask(order: Order): Task {
  // The order of the spread matters: what is ordered replaces the defaults, even by undefined if a
  // key is given so, while changed comes last and is always now. Without a column, the task goes
  // to the plan's first one, or 0 if it has none.
  const task: Task = {
    id: nextId(),
    columnId: columnsOf(order.planId)[0]?.id ?? 0,
    parentId: 0,
    dialogId: 0,
    content: '',
    startTime: null,
    endTime: null,
    completeTime: null,
    archivedTime: null,
    stepId: 1,
    priorityLevel: 3,
    taskUser: [],
    loop: null,
    income: null,
    quantityDescription: null,
    resources: [],
    relatedFunctions: [],
    sort: tasks.size,
    createTime: timeText(),
    ...order,
    changed: Date.now(),
  }
  tasks.set(task.id, task)
  // A new array instead of a push, so that lists already handed out by subTasksOf stay as they
  // were.
  if (task.parentId) subTasks.set(task.parentId, [...subTasksOf(task.parentId), task])
  return task
}

/** Begins the chat of a plan, with its members. */
export function planChat(plan: Plan) {
  const { id, name, projectId, ownerUserId, userIdList } = plan
  // Unlike taskChat, this doesn't look for a chat that is already known, so it is meant to be
  // called once for a plan.
  const chat = found({
    name,
    groupType: 'plan',
    projectId,
    ownerId: ownerUserId,
    members: userIdList,
    groupInfo: { id, completeTime: null, deleteTime: null, archivedTime: null },
  })
  plan.dialogId = chat.id
  return chat
}

/** The chat of a task, begun with those who work on it when it is first needed. */
export function taskChat(task: Task) {
  const plan = plans.get(task.planId)
  const known = conversations.get(task.dialogId)
  if (known || !plan) return known
  // The set keeps a plan owner who also works on the task from being listed twice.
  const chat = found({
    name: task.name,
    groupType: 'task',
    projectId: plan.projectId,
    ownerId: plan.ownerUserId,
    members: [...new Set([plan.ownerUserId, ...task.taskUser.map(({ userId }) => userId)])],
    groupInfo: { id: task.id, completeTime: task.completeTime, deleteTime: null, archivedTime: null },
  })
  // Without this, the next call would not find the chat and would begin another.
  task.dialogId = chat.id
  return chat
}
