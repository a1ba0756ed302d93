import type { ArrivingPlan, ArrivingTask } from '../../src/store/modules/plan/index.ts'
import { found, nextId, say, type Conversation } from './messagingDialogs.ts'
import { since } from './messagingSync.ts'
import { ago, timeText } from './time.ts'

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

export const priorities = [
  { priority: 1, name: '特急', color: '#d92d32', days: 1 },
  { priority: 2, name: '紧急', color: '#b45309', days: 3 },
  { priority: 3, name: '普通', color: '#1c6fdc', days: 7 },
  { priority: 4, name: '不急', color: '#0e8043', days: 14 },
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
  parentId: number
  dialogId: number
  name: string
  content: string
  startTime: string | null
  endTime: string | null
  completeTime: string | null
  archivedTime: string | null
  stepId: number
  priorityLevel: number
  taskUser: { userId: number; owner: number }[]
  sort: number
  createTime: string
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
  userIdList: number[]
  dialogId: number
  /** Who pinned it, and when. */
  tops: Map<number, string>
  createTime: string
  changed: number
}

export const plans = new Map<number, Plan>()
export const columns = new Map<number, Column>()
export const tasks = new Map<number, Task>()
/** What is gone, and when. */
const gone: { kind: 'plan' | 'task'; id: number; at: number }[] = []

export const goneSince = (kind: 'plan' | 'task', stamp: number) =>
  stamp ? gone.filter((one) => one.kind === kind && since(one.at, stamp)).map(({ id }) => id) : []

export function removePlan(plan: Plan) {
  plans.delete(plan.id)
  for (const column of columns.values()) if (column.planId === plan.id) columns.delete(column.id)
  for (const task of tasks.values()) if (task.planId === plan.id) removeTask(task)
  gone.push({ kind: 'plan', id: plan.id, at: Date.now() })
}

export function removeTask(task: Task) {
  for (const one of [task, ...subTasksOf(task.id)]) {
    tasks.delete(one.id)
    gone.push({ kind: 'task', id: one.id, at: Date.now() })
  }
}

export const subTasksOf = (taskId: number) =>
  [...tasks.values()].filter(({ parentId }) => parentId === taskId)
export const tasksOf = (planId: number) => [...tasks.values()].filter((task) => task.planId === planId)
export const columnsOf = (planId: number) =>
  [...columns.values()].filter((column) => column.planId === planId).sort((a, b) => a.sort - b.sort)
export const plansOf = (userId: number, projectId: string) =>
  [...plans.values()].filter((plan) => plan.projectId === projectId && plan.userIdList.includes(userId))

const percent = (part: number, all: number) => (all ? Math.round((part / all) * 100) : 0)

/** A plan as a member sees it. */
export function planOf(plan: Plan, userId: number) {
  const main = tasksOf(plan.id).filter(({ parentId }) => !parentId)
  const done = main.filter(({ completeTime }) => completeTime)
  const isMine = ({ taskUser }: Task) => taskUser.some((one) => one.owner === 1 && one.userId === userId)
  const { tops, changed: _, ...rest } = plan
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
  const { stepId, content: _, changed: __, ...rest } = task
  const step = steps.find(({ id }) => id === stepId)
  const level = priorities.find(({ priority }) => priority === task.priorityLevel)
  const role = task.taskUser.find((one) => one.userId === userId)?.owner
  const subs = subTasksOf(task.id)
  return {
    ...rest,
    planName: plans.get(task.planId)?.name ?? '',
    columnName: columns.get(task.columnId)?.name ?? '',
    flowItemId: stepId,
    flowItemName: `${step?.status}|${step?.name}`,
    owner: role === 1 ? 1 : 0,
    assist: role === 0 ? 1 : null,
    taskUser: task.taskUser.map((one) => ({ ...one, taskId: task.id })),
    priorityName: level?.name,
    priorityColor: level?.color,
    overdue: !task.completeTime && Boolean(task.endTime && task.endTime < timeText()),
    subNum: subs.length,
    msgNum: 0,
    fileNum: 0,
  } satisfies ArrivingTask
}

export type Order = Partial<Task> & Pick<Task, 'planId' | 'name'>

export function addTask(order: Order): Task {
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
    sort: tasks.size,
    createTime: timeText(),
    ...order,
    changed: Date.now(),
  }
  tasks.set(task.id, task)
  return task
}

type Draft = [name: string, step: number, owner: number, helper: number, days: [start: number, end: number]]

const drafts: [name: string, planType: 'L' | 'P', columns: [name: string, tasks: Draft[]][]][] = [
  [
    '主体结构施工计划',
    'L',
    [
      [
        '三号楼',
        [
          ['五层模板支设', 2, 1011, 1003, [-3, 2]],
          ['五层钢筋绑扎', 1, 1014, 1018, [1, 5]],
          ['四层混凝土养护', 3, 1009, 1013, [-6, 0]],
        ],
      ],
      [
        '四号楼',
        [
          ['外架搭设至六层', 2, 1035, 1009, [-4, -1]],
          ['三层砌体验收', 4, 1010, 1022, [-10, -4]],
        ],
      ],
    ],
  ],
  [
    '安全文明施工',
    'P',
    [
      [
        '整改',
        [
          ['西门喷淋更换喷头', 1, 1001, 1008, [0, 1]],
          ['二层洞口盖板固定', 2, 1014, 1012, [-1, 0]],
        ],
      ],
    ],
  ],
]

function group(plan: Plan): Conversation {
  const { id, name, projectId, ownerUserId, userIdList } = plan
  const conversation = found({
    name,
    groupType: 'plan',
    projectId,
    ownerId: ownerUserId,
    members: userIdList,
    groupInfo: { id, completeTime: null, deleteTime: null, archivedTime: null },
  })
  const msg = { notice: `创建了计划“${name}”` }
  say(conversation, ownerUserId, { type: 'notice', msg, at: ago({ days: 12 }), readers: new Set(userIdList) })
  return conversation
}

/** Begins the plans of a project, with everybody who works on it. */
export function beginPlans(projectId: string, members: readonly number[]) {
  const day = (days: number, time: string) => `${timeText(ago({ days: -days })).slice(0, 10)} ${time}`
  for (const [name, planType, parts] of drafts) {
    const plan: Plan = {
      id: nextId(),
      projectId,
      name,
      desc: '',
      remark: '',
      planType,
      ownerUserId: 1001,
      userIdList: [...members],
      dialogId: 0,
      tops: new Map(),
      createTime: timeText(ago({ days: 12 })),
      changed: Date.now(),
    }
    plans.set(plan.id, plan)
    plan.dialogId = group(plan).id
    parts.forEach(([columnName, works], sort) => {
      const column = { id: nextId(), planId: plan.id, name: columnName, sort, color: '' }
      columns.set(column.id, column)
      for (const [task, stepId, owner, helper, [start, end]] of works) {
        const endTime = day(end, '18:00:00')
        addTask({
          planId: plan.id,
          columnId: column.id,
          name: task,
          stepId,
          startTime: day(start, '08:00:00'),
          endTime,
          completeTime: stepId === 4 ? endTime : null,
          taskUser: [
            { userId: owner, owner: 1 },
            { userId: helper, owner: 0 },
          ],
        })
      }
    })
  }
}
