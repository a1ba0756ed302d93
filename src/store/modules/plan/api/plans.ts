import type { PageAsk, PageReply } from '../calls/changes'
import type { ArrivingPlan, PlanColumn } from '../plans/types'
import type { Id } from '../records'
import { post, read } from './request'

export interface PlanSearch {
  keys?: { name?: string }
}

export const planList = (ask: PageAsk & PlanSearch) =>
  read.post<PageReply<ArrivingPlan> | null>('/api/plan/list', ask)
export const planOne = (planId: Id) => read.post<ArrivingPlan>('/api/plan/one', { planId })

/** The answer may say little of the plan. */
export const addPlan = (plan: { name: string; [field: string]: unknown }) =>
  post<ArrivingPlan | null>('/api/plan/add', plan)
export const updatePlan = (change: { planId: Id; name?: string; desc?: string }) =>
  post<ArrivingPlan | null>('/api/plan/update', change)
/** Sets the members: all of them. */
export const setPlanMembers = (change: { planId: Id; userId: readonly Id[] }) =>
  post<ArrivingPlan | null>('/api/plan/user', change)
export const transferPlan = (ask: { planId: Id; ownerUserId?: Id }) => post('/api/plan/transfer', ask)
/** Puts it above the others, or takes it from there. */
export const togglePlanTop = (planId: Id) => post<ArrivingPlan>('/api/plan/top', { planId })
export const deletePlan = (planId: Id) => post('/api/plan/remove', { planId })
export const leavePlan = (planId: Id) => post('/api/plan/exit', { planId })

/** The columns of a plan's board; `''` asks for those of all plans. */
export const columnList = (planId: Id) => read.post<PlanColumn[]>('/api/plan/column/list', { planId })
export const addColumn = (column: { planId: Id; name: string; color?: string }) =>
  post<PlanColumn>('/api/plan/column/add', column)
export const updateColumn = (column: { id: number; name: string }) =>
  post<PlanColumn>('/api/plan/column/update', column)
export const deleteColumn = (id: Id) => post('/api/plan/column/delete', { id })
