import { dateOf } from '@/functions/times'
import { strExists } from '@/functions/values'
import type { PlanRecord } from '@/store/modules/plan'
import type { Id } from '@/store/modules/plan/records'

/** What is pinned comes first, the latest on top; the rest by age, the youngest first. */
function comparePlans(one: PlanRecord, other: PlanRecord): number {
  if (one.topTime && other.topTime) {
    // That of "all plans" reads as a date of the far future.
    return dateOf(other.topTime).getTime() - dateOf(one.topTime).getTime()
  }
  if (one.topTime || other.topTime) return one.topTime ? -1 : 1
  return Number(other.id) - Number(one.id)
}

/** Notices open plans of other projects, too. That of "all plans" names none. */
export const isOf =
  (project: Id | undefined) =>
  ({ projectId }: PlanRecord) =>
    !project || !projectId || String(projectId) === String(project)

/** The plans whose name or description holds the words, in the order of the list. */
export const planLists = (plans: readonly PlanRecord[], words: string): PlanRecord[] =>
  plans
    .filter(({ name = '', desc }) => !words || strExists(`${name} ${desc ?? ''}`, words))
    .sort(comparePlans)
