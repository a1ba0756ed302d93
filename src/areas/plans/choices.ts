import { usePlanStore } from '@/store/modules/plan'

/** The plans of the project that something can be put into; what has changed in them is asked for first. */
export async function plansToChoose() {
  const plan = usePlanStore()
  await plan.getPlans()
  return plan.cachePlans.filter(({ id }) => id !== 'all_task')
}
