import type { Id } from '../records'
import { planParameters, state } from '../state'
import { keepPlanParameters } from '../stored'
import type { PlanParameter } from './types'
import { planParameterTemplate } from './view'

type Setting = Exclude<keyof PlanParameter, 'planId'>

interface Change {
  planId: Id
  key: Setting | Partial<PlanParameter>
  value?: PlanParameter[Setting]
}

/** Changes how the person looks at a plan. A setting without a value is flipped. */
export function togglePlanParameter(change: Setting | Change) {
  const { planId, key, value } =
    typeof change === 'string' ? { planId: state.planId, key: change, value: undefined } : change
  if (!planId) return
  const parameter = planParameters.get(planId) ?? planParameterTemplate(planId)
  const changed = typeof key === 'string' ? { [key]: value ?? !parameter[key] } : key
  planParameters.set({ ...parameter, ...changed })
  keepPlanParameters()
}
