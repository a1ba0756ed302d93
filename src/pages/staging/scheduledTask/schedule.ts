import { periodOf, visibilityOf } from '@/areas/assistant/pushes'
import { usePlanStore } from '@/store/modules/plan'
import type { ScheduledTaskRecord, Viewer } from '@/utils/api/aiPushes'

/** A scheduled push as people read it. Names are those that the colleagues have now. */
export function useSchedules() {
  const plan = usePlanStore()
  const named = ({ key, value }: Viewer): Viewer => ({ key, value: plan.userById(key)?.nickname || value })
  return {
    askNames(all: readonly ScheduledTaskRecord[]) {
      const viewers = all.flatMap(({ visibilityAppointor }) => visibilityAppointor ?? [])
      for (const userId of new Set(viewers.map(({ key }) => key))) void plan.getUserBasic({ userId })
    },
    wordsOf({ loopUnit, visibilityAppointor }: ScheduledTaskRecord) {
      const viewers = visibilityOf(visibilityAppointor?.map(named), plan.userId)
      return { cycle: periodOf(loopUnit), viewers, isOwn: viewers === '自己' }
    },
  }
}
