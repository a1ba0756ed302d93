import type { PlanColumn } from '../plans/types'
import type { Id } from '../records'

/** A task. What the server sends beyond these fields is kept with it. */
export interface TaskRecord {
  id: number
  /** The main task of a sub-task, else 0. */
  parentId?: number
  planId?: number
  columnId?: number
  dialogId?: number
  name?: string
  desc?: string
  startTime?: string | null
  endTime?: string | null
  completeTime?: string | null
  archivedTime?: string | null
  archivedUserId?: number | null
  flowItemId?: number
  flowItemStatus?: string
  flowItemName?: string
  /** 1 when the person answers for it. */
  owner?: number
  /** Set when the person helps with it. */
  assist?: unknown
  taskUser?: readonly { userId: number; owner: number }[]
  priorityLevel?: number
  priorityName?: string
  priorityColor?: string
  sort?: number
  msgNum?: number
  fileNum?: number
  /** When it last came, in Unix seconds. */
  _time?: number
  /** How its row stands on the board. */
  isAdd?: boolean
  isAddIconShow?: boolean
  isLoading?: number
}

/** A task as it arrives: what came along is taken off before it is kept. */
export type ArrivingTask = Partial<TaskRecord> & {
  id: number
  new_column?: PlanColumn | null
  /** What else the change touched. */
  updateMarking?: {
    is_update_maintask?: boolean
    is_update_plan?: boolean
    is_update_content?: boolean
    is_update_subtask?: boolean
  } | null
}

/** A step that tasks go through. */
export interface TaskFlowItem {
  id: number
  name: string
  status: 'start' | 'progress' | 'test' | 'end'
  /** The steps that may follow. */
  turns?: readonly number[]
}

export interface TaskFlow {
  taskId: number
  flowItemId?: number
  autoAssign?: unknown
}

export interface TaskPriorityLevel {
  priority: number
  name: string
  color: string
  days: number
}

export interface TaskContent {
  taskId: number
  content?: string
}

export interface TaskFile {
  id: number
  taskId?: number
  name?: string
  ext?: string
  size?: number
  path?: string
  thumb?: string
}

/** A row of the board: a main task with its sub-tasks, or a sub-task that stands for its main task. */
export interface TaskRow extends TaskRecord {
  subTop: boolean
  subMy: readonly TaskRecord[]
}

/** A change of a task; `times` are its start and end, or false first to clear them. */
export interface TaskChange {
  taskId: Id
  times?: readonly [start: string | Date | false, end?: string | Date | false]
  [field: string]: unknown
}
