import { forgetUpdates } from '../calls/changes'
import { withoutGone } from '../calls/latest'
import { followOwner } from '../dialogs/groups'
import { listOf, sameId, type Id } from '../records'
import { columns, plans, state, tasks } from '../state'
import { forgetTask } from '../tasks/cache'
import type { ArrivingPlan, PlanColumn } from './types'

export function saveColumn(arriving: PlanColumn | readonly PlanColumn[]) {
  for (const column of withoutGone(listOf(arriving), { id: columns, planId: plans }))
    columns.set({ ...columns.get(column.id), ...column })
}

/** What was archived or left can come back, and its tasks must come with it although they haven't changed. */
const letReturn = (planId: Id | undefined) =>
  forgetUpdates('tasks', 'tasks of all_task', `tasks of ${planId}`)

export function forgetColumn(gone: Id | readonly Id[]) {
  for (const id of listOf(gone)) {
    const column = columns.get(id)
    columns.delete(id)
    if (!column) continue
    const own = tasks.list.value.filter(({ columnId }) => sameId(columnId, id))
    forgetTask(own.map((task) => task.id))
    letReturn(column.planId)
  }
}

export function savePlan(arriving: ArrivingPlan | readonly ArrivingPlan[]) {
  for (const { planColumn, ...next } of withoutGone(listOf(arriving), { id: plans })) {
    if (planColumn) saveColumn(planColumn)
    const cached = plans.get(next.id)
    if (!cached) state.planTotal++
    const plan = { ...(cached ?? { planUser: [] }), ...next }
    plans.set(plan)
    followOwner('plan', plan)
  }
}

/** Removes plans with their columns and tasks. */
export function forgetPlan(gone: Id | readonly Id[]) {
  const ids = new Set(listOf(gone).map(String))
  const stays = ({ planId }: { planId?: Id }) => !ids.has(String(planId))
  tasks.retain(stays)
  columns.retain(stays)
  ids.forEach((id) => {
    plans.delete(id)
    letReturn(id)
  })
}
