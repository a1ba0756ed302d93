import type { Id } from '../records'
import type { PlanParameter, PlanRecord } from './types'

/** How somebody sees a plan at first. */
export const planParameterTemplate = (planId: Id): PlanParameter => ({
  planId,
  menuInit: false,
  menuType: 'table',
  chat: false,
  showMy: true,
  showHelp: true,
  showUndone: true,
  showCompleted: false,
  completedTask: false,
})

/** A plan with the way in which the person looks at it; both are empty without a plan. */
export function planWithView(
  plan: PlanRecord | undefined,
  stored: PlanParameter | undefined,
): Partial<PlanRecord> & { cacheParameter: Partial<PlanParameter> } {
  if (!plan) return { cacheParameter: {} }
  const cacheParameter = stored
    ? { ...stored, menuType: stored.menuType ?? 'column' }
    : planParameterTemplate(plan.id)
  return { ...plan, cacheParameter }
}
