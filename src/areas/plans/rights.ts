import { laidOver } from '@/functions/lists'
import type { PlanPermissions, PlanRight } from '@/utils/api/plans'

/** The roles to which a right can be given, in the order in which they are offered. */
export const roles = {
  1: '计划负责人',
  3: '任务负责人',
  4: '任务协助人',
  2: '计划成员',
} as const
type Role = keyof typeof roles

const ofColumns: PlanRight[] = ['taskListAdd', 'taskListUpdate', 'taskListRemove', 'taskListSort']
const ofTasks: PlanRight[] = ['taskAdd', 'taskUpdate', 'taskStatus', 'taskArchived', 'taskRemove', 'taskMove']
export const sections = [
  { title: '任务列权限', rights: ofColumns },
  { title: '任务权限', rights: ofTasks },
] as const

const inPlan: Role[] = [1, 2]
const inTask: Role[] = [1, 3, 4, 2]
/** Who has no task yet can only have a role in the plan. */
export const rolesFor = (right: PlanRight): Role[] =>
  right === 'taskAdd' || ofColumns.includes(right) ? inPlan : inTask

export type Rights = Record<PlanRight, number[]>

/** What a server allows, with a list for each right. */
export const rightsOf = (permissions: PlanPermissions | null | undefined): Rights =>
  Object.fromEntries(
    [...ofColumns, ...ofTasks].map((right) => [right, (permissions?.[right] ?? []).map(Number)]),
  ) as Rights

/** What was ticked here since `before`, over what colleagues have ticked by now. */
export const layRights = (mine: Rights, before: Rights, now: Rights): Rights =>
  Object.fromEntries(
    Object.entries(mine).map(([name, chosen]) => {
      const right = name as PlanRight
      return [right, laidOver(chosen, before[right], now[right])]
    }),
  ) as Rights

/** The roles in the order in which they are offered, whatever order they were ticked in. */
export const sentRights = (rights: Rights): Rights =>
  Object.fromEntries(
    Object.entries(rights).map(([right, chosen]) => [
      right,
      rolesFor(right as PlanRight).filter((role) => chosen.includes(role)),
    ]),
  ) as Rights
