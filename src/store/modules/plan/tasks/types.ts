import type { PlanColumn } from '../plans/types'
import type { Id } from '../records'

/** A material, a machine or a person that a task needs. */
export interface TaskResource {
  resourceId: string | number
  /** "M" material, "J" machinery, "P" personnel. */
  resourceType: string
  name: string
  category: string
  unit: string
  specifications: string
  /** Both stand as they were typed until they are sent. */
  unitPrice: number | string
  number: number | string
  startTime: string
  endTime: string
  /** What it costs in all. */
  aumount: number
}

/** Somebody who answers for a task (`owner` 1) or helps with it. */
export interface TaskMember {
  userId: number
  owner: number
  taskId?: number
  color?: string
}

/** An approval ("oa") or a record of a form ("erp") that is linked to a task. */
export interface RelatedFunctionLink {
  /** The server's, absent on a new link. */
  id?: string | number
  type: 'oa' | 'erp'
  menuId: string
  recordTitle: string
  /** The title of its function. */
  examineName: string
  /** "0" for an approval. */
  examineRecordType: '0' | '1'
  /** What opens it. */
  mainId: string
  examineId: string
  /** The form of a record; empty for an approval. */
  formId: string
  recordId: string
  flowId: string
}

/** A task. What the server sends beyond these fields is kept with it. */
export interface TaskRecord {
  id: number
  /** The main task of a sub-task, else 0. */
  parentId?: number
  planId?: number
  planName?: string
  /** "L" has quantities, "P" has none. */
  planType?: string
  columnId?: number
  columnName?: string
  dialogId?: number
  name?: string
  /** Its description, which may have marks; servers name it in both ways. */
  desc?: string | null
  remark?: string | null
  createTime?: string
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
  taskUser?: readonly TaskMember[]
  /** From 1, the most urgent. */
  priorityLevel?: number
  priorityName?: string
  priorityColor?: string
  color?: string | null
  taskTag?: readonly { name: string; color: string }[] | null
  sort?: number
  /** How deep it lies below a main task. */
  taskLevel?: number
  subNum?: number
  subComplete?: number
  percent?: number
  /** It ends today, or should have ended. */
  today?: boolean | number
  overdue?: boolean | number
  /** How often it comes back: a word for the period, or a number of days. */
  loop?: string | number | null
  /** Of a plan with quantities: what has to be done, what it brings in yuan, and what it needs. */
  quantityDescription?: string | null
  income?: number | string | null
  taskResourceList?: readonly TaskResource[] | null
  /** Approvals and records of forms that are linked to it. */
  relatedFunctions?: readonly RelatedFunctionLink[] | null
  msgNum?: number
  fileNum?: number
  /** When it last came, in Unix seconds. */
  _time?: number
}

/** A task as it arrives: what came along is taken off before it is kept. */
export type ArrivingTask = Partial<TaskRecord> & {
  id: number
  new_column?: PlanColumn | null
  /** Of a new sub-task, once more its id. */
  subTaskId?: number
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

/** A change of a task: only the fields that change. */
export interface TaskChange {
  taskId: Id
  name?: string
  /** The description. */
  content?: string
  flowItemId?: number
  flowItemName?: string
  flowItemStatus?: string
  priorityLevel?: number
  priorityName?: string
  priorityColor?: string
  owner?: readonly Id[]
  assist?: readonly Id[]
  /** The start and the end, or false first to clear them, and why they change. */
  times?: readonly [start: string | Date | false, end?: string | Date, note?: string | null]
  loop?: string | number
  income?: string | number
  quantityDescription?: string
  resourceParamList?: readonly object[]
  /** All links that remain; false when none does. */
  relatedFunctions?: readonly RelatedFunctionLink[] | false
  [field: string]: unknown
}
