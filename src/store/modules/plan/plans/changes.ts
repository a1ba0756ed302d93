import { call, type CallResult } from '../calls/call'
import { isId, type Id } from '../records'
import { savePlan } from './cache'
import { refreshPlan } from './load'
import type { ArrivingPlan } from './types'

/** Changes a plan, and brings the cache up to date: the answer may say little of it. */
async function changePlan(url: string, data: { planId: Id }): Promise<CallResult<ArrivingPlan | null>> {
  const answer = await call<ArrivingPlan | null>({ url, data })
  if (isId(answer.data?.id)) savePlan(answer.data!)
  refreshPlan(data.planId)
  return answer
}

export const Changeplanname = (change: { planId: Id; name?: string; desc?: string }) =>
  changePlan('/api/plan/update', change)

/** Sets the members of a plan: all of them. */
export const addpeople = (change: { planId: Id; userId: readonly Id[] }) =>
  changePlan('/api/plan/user', change)

export async function planadd(plan: { name: string; [field: string]: unknown }): Promise<void> {
  const { data } = await call<ArrivingPlan | null>({ url: '/api/plan/add', data: plan })
  if (isId(data?.id)) savePlan(data!)
}
