/*
 * Turns the records of scheduled pushes into the words a list shows. `askNames` starts loading the
 * colleagues into the plan store, and `wordsOf` reads their names from there, with the name in the
 * record as fallback.
 */
import { loopText } from '@/areas/tasks/loop'
import { usePlanStore } from '@/store/modules/plan'
import type { ScheduledTaskRecord, Viewer } from '@/utils/api/aiPushes'

/** Who sees what a push brings, in words. */
function visibilityOf(viewers: readonly Viewer[] | null | undefined, userId: string | number): string {
  // No viewers, or null, end as an empty text. Ids are compared as texts because they may be
  // numbers on one side.
  const [first, ...others] = viewers ?? []
  if (first && !others.length && String(first.key) === String(userId)) return '自己'
  return (viewers ?? []).map(({ value }) => value || '未命名').join('，')
}

/** A scheduled push as people read it. Names are those that the colleagues have now. */
export function useSchedules() {
  const plan = usePlanStore()
  const named = ({ key, value }: Viewer): Viewer => ({ key, value: plan.userById(key)?.nickname || value })
  return {
    askNames(all: readonly ScheduledTaskRecord[]) {
      const viewers = all.flatMap(({ visibilityAppointor }) => visibilityAppointor ?? [])
      // Each person is asked for once, however many pushes they see. Nothing waits for the
      // replies.
      for (const userId of new Set(viewers.map(({ key }) => key))) void plan.getUserBasic({ userId })
    },
    wordsOf({ loopUnit, visibilityAppointor }: ScheduledTaskRecord) {
      const viewers = visibilityOf(visibilityAppointor?.map(named), plan.userId)
      return { cycle: loopText(loopUnit), viewers, isOwn: viewers === '自己' }
    },
  }
}
