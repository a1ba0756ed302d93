import type { PageAsk, PageReply } from '../calls/changes'
import type { Id } from '../records'
import type {
  ArrivingTask,
  TaskChange,
  TaskContent,
  TaskFile,
  TaskFlow,
  TaskFlowItem,
  TaskPriorityLevel,
} from '../tasks/types'
import { post, read } from './request'

/** What a list of tasks asks for; empty texts and lists filter nothing. */
export interface TaskListQuery {
  current: number
  size: number
  planId: Id
  projectId: string
  /** Of their step. */
  statusName: string
  taskOverdue: boolean
  taskName: string
  /** Whose days meet these, from the first moment to the last. */
  time: readonly [from: string, to: string]
}

export const taskList = (ask: Partial<PageAsk & TaskListQuery & { parentId: Id }>) =>
  read.post<PageReply<ArrivingTask> | null>('/api/plan/task/list', ask)
export const taskOne = (ask: { taskId: Id; archived?: 'all' }) =>
  read.post<ArrivingTask>('/api/plan/task/one', ask)
export const taskContent = (taskId: Id) => read.post<TaskContent | null>('/api/plan/task/content', { taskId })
export const taskFileList = (taskId: Id) => read.post<TaskFile[]>('/api/plan/task/files', { taskId })
/** The steps that a task goes through, or without one those of a plan. */
export const taskFlow = (ask: { taskId: Id; planId: Id }) =>
  read.post<TaskFlow & { turns?: readonly TaskFlowItem[] }>('/api/plan/task/flow', ask)
export const priorityLevels = () => read.post<TaskPriorityLevel[]>('/api/system/priority')

export type NewTask = Record<string, unknown> & { name: string }

export const addTask = (task: NewTask) => post<ArrivingTask>('/api/plan/task/add', task)
export const addSubTask = (task: NewTask & { taskId: Id }) =>
  post<ArrivingTask>('/api/plan/task/addsub', task)
export const editTask = (change: TaskChange) => post<ArrivingTask>('/api/plan/task/edit', change)

/** Where a task goes, and who answers for it there. */
export interface TaskMove {
  taskId: Id
  planId: Id
  columnId: Id
  flowItemId: Id
  owner: readonly Id[]
  assist: readonly Id[]
}

export const moveTask = (move: TaskMove) => post('/api/plan/task/move', { ...move, completeTime: '' })
export const deleteTask = (id: Id) => post('/api/plan/task/remove', [{ id }])
export const deleteTaskFile = (fileId: Id) => post('/api/plan/task/files/remove', { fileId })
