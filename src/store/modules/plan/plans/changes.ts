import { addPlan, setPlanMembers, updatePlan } from '../api/plans'
import type { CallResult } from '../calls/call'
import { isId, type Id } from '../records'
import { savePlan } from './cache'
import { refreshPlan } from './load'
import type { ArrivingPlan } from './types'

/** Changes a plan, and brings the cache up to date: the answer may say little of it. */
const changing =
  <C extends { planId: Id }>(change: (asked: C) => Promise<CallResult<ArrivingPlan | null>>) =>
  async (asked: C) => {
    const answer = await change(asked)
    if (isId(answer.data?.id)) savePlan(answer.data!)
    refreshPlan(asked.planId)
    return answer
  }

export const Changeplanname = changing(updatePlan)
export const addpeople = changing(setPlanMembers)

export async function planadd(plan: Parameters<typeof addPlan>[0]): Promise<void> {
  const { data } = await addPlan(plan)
  if (isId(data?.id)) savePlan(data!)
}
