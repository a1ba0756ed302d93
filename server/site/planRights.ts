import { refuse } from '../answers.ts'
import type { PlanRight } from '../../src/utils/api/plans.ts'
import type { Plan, Task } from './messagingPlans.ts'

/** The roles in a plan and its tasks. */
const [planOwner, member, taskOwner, helper] = [1, 2, 3, 4]

/** What a new plan allows, until its owner changes it. */
export const usualRights = (): Record<PlanRight, number[]> => ({
  taskListAdd: [planOwner],
  taskListUpdate: [planOwner],
  taskListRemove: [planOwner],
  taskListSort: [planOwner],
  taskAdd: [planOwner, member],
  taskUpdate: [planOwner, taskOwner, helper],
  taskStatus: [planOwner, taskOwner, helper],
  taskArchived: [planOwner, taskOwner],
  taskRemove: [planOwner, taskOwner],
  taskMove: [planOwner, taskOwner],
})

function rolesOf(userId: number, plan: Plan, task?: Task): number[] {
  const own = task?.taskUser.filter((one) => one.userId === userId) ?? []
  return [
    ...(plan.ownerUserId === userId ? [planOwner] : []),
    ...(plan.userIdList.includes(userId) ? [member] : []),
    ...own.map(({ owner }) => (owner ? taskOwner : helper)),
  ]
}

/** Refuses what somebody may not do in a plan. */
export function demand(right: PlanRight, userId: number, plan: Plan | undefined, task?: Task) {
  if (!plan) return refuse('计划不存在或已被删除', -4001, {})
  const allowed = plan.permissions[right]
  if (!rolesOf(userId, plan, task).some((role) => allowed.includes(role))) refuse('您没有权限进行此操作')
}
