import { post, read } from '../request'

interface Slice {
  key: string
  value: number
}

export interface PlanStatistics {
  planName: string
  progressStatistics?: {
    /** Per cent. */
    planProgress: number
    actualProgress: number
    progressCount: number
    completeCount: number
    overdueCount: number
  }
  overduePersonnelDistribution: Slice[]
  priorityDistribution: Slice[]
}

/** The plans of a project and how they stand between two times. */
export const planList = (ask: {
  projectId: string
  current: number
  size: number
  startTime: string
  endTime: string
}) => read.post<{ records: PlanStatistics[] }>('/plan-api/plan/app/plan/list', ask)

/** A function whose records can be linked to a task: a form ("erp") or a kind of approval ("oa"). */
export interface RelationMenuItem {
  id: string
  title: string
  /** A picture's name; of an approval the class of its icon and a colour. */
  svgImg: string
  relatedFunctionsType: string
  /** Its page; that of a form names the `modelId`. */
  component: string
}

export const getRelationList = (ask: { managementType: number }) =>
  read.post<{ id: string; title: string; children: RelationMenuItem[] | null }[] | null>(
    '/plan-api/plan/relation/list',
    ask,
  )

/** The fields that make up the title of a linked record, by function. */
export interface RelationTitle {
  menuId: string
  columnList: string[]
}

export const getTitleList = (ask: { name: 'storedFields' }) =>
  read.post<{ setting: RelationTitle[] | null } | null>('/plan-api/plan/relation/titles', ask)

/** Who may do what in a plan: "1" its owner, "2" its members, "3" a task's owner, "4" who helps with it. */
export const planRights = {
  taskListAdd: '添加列',
  taskListUpdate: '修改列',
  taskListRemove: '删除列',
  taskListSort: '排序列',
  taskAdd: '添加任务',
  taskUpdate: '修改任务',
  taskStatus: '修改状态',
  taskArchived: '归档任务',
  taskRemove: '删除任务',
  taskMove: '移动任务',
} as const
export type PlanRight = keyof typeof planRights
export type PlanPermissions = Partial<Record<PlanRight, readonly (number | string)[]>>

/** Reads who may do what in a plan. */
export const permission = (ask: { planId: number | string }) =>
  read.post<{ permissions: PlanPermissions | null }>('/plan-api/plan/permission', ask)

/** Writes who may do what in a plan. */
export const Planpermissions = (change: { planId: number | string } & PlanPermissions) =>
  post('/plan-api/plan/permission/update', change)

/** Something that was done in a plan or to a task. */
export interface PlanLogRecord {
  detail: string
  /** "05-01", the day of the week, the part of the day, "08:30". */
  time: { ymd: string; week: string; segment: string; hi: string }
  userId: number
  record?: {
    /** The old value and the new one. */
    change?: readonly (string | number | null)[] | null
    link?: { title: string; url: string } | null
    /** Whom it concerns. */
    userId?: number | string | readonly (number | string)[] | null
  } | null
  planTask?: { name: string } | null
}

/** What was done, the latest first: to a task, or without one in a plan. */
export const dynamicsDetail = (ask: { planId: number; taskId: number; current: number; size: number }) =>
  read.post<{ records: PlanLogRecord[]; current: number; pages: number; total: number }>(
    '/plan-api/plan/log/list',
    ask,
  )

/** A material ("M"), a machine ("J") or a person ("P") that tasks can need, with its names and their ids. */
export interface ResourceName {
  resourceId: string | number
  name: string
  category: string
  categoryId: string | number
  resourceTypeName: string
  specifications: string
  specificationsId: string | number
  unit: string
  unitId: string | number
}

export const rescourceName = (ask: { resourceType: string }) =>
  read.post<ResourceName[]>('/plan-api/plan/resource/list', ask)

/** What a task needs, in a table of a plan's or a task's resources. Numbers may come as texts. */
export interface ResourceRow {
  resourceType: string | null
  resourceName: string | null
  category: string | null
  unit: string | null
  specifications: string | null
  unitPrice: number | string | null
  num: number | string | null
  startTime: string | null
  endTime: string | null
  taskName: string | null
  /** Who answers for it. */
  personCharge: string | null
  flowItemName: string | null
  priorityName: string | null
  priorityColor: string | null
}

interface ResourceScope {
  projectId: string
  /** Empty for all plans, or all tasks of the plan. */
  planId: number | string
  taskId: number | string
}

export const reqStatisticsList = (ask: ResourceScope) =>
  read.post<ResourceRow[] | null>('/plan-api/plan/resource/statistics', ask)
