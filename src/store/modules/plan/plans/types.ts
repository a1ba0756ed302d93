import type { Id } from '../records'

/** A plan. What the server sends beyond these fields is kept with it. */
export interface PlanRecord {
  /** "all_task" stands for the tasks of all plans. */
  id: Id
  projectId?: Id
  name?: string
  desc?: string | null
  remark?: string | null
  /** "L" has quantities, "P" has none. */
  planType?: string
  userId?: number
  /** 1 when the person owns it. */
  owner?: number
  ownerUserId?: Id
  personal?: unknown
  userSimple?: unknown
  /** Its members; `owner` 1 marks those who own it. */
  planUser?: readonly { userId: number; owner?: number }[]
  userIdList?: readonly number[]
  dialogId?: number
  topTime?: string | null
  archivedTime?: string | null
  archivedUserId?: number | null
  createTime?: string
  updateTime?: string
  taskNum?: number
  taskComplete?: number
  taskPercent?: number
  taskMyNum?: number
  taskMyComplete?: number
  taskMyPercent?: number
}

/** A plan as it arrives: its columns come along and are kept apart. */
export type ArrivingPlan = Partial<PlanRecord> & { id: Id; planColumn?: readonly PlanColumn[] }

export interface PlanColumn {
  id: number
  planId?: number
  name?: string
  sort?: number
  color?: string
}

/** How the person looks at a plan. */
export interface PlanParameter {
  planId: Id
  /** The first view has been chosen. */
  menuInit?: boolean
  menuType?: 'table' | 'column' | 'gantt'
  chat?: boolean
  showMy?: boolean
  showHelp?: boolean
  showUndone?: boolean
  showCompleted?: boolean
  completedTask?: boolean
}
