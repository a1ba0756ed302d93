import { post } from '../request'

interface Slice {
  key: string
  value: number
}

export interface PlanStatistics {
  planName: string
  progressStatistics?: {
    /** Per cent. */
    planProgress: number
    actualProgress: number
    progressCount: number
    completeCount: number
    overdueCount: number
  }
  overduePersonnelDistribution: Slice[]
  priorityDistribution: Slice[]
}

/** The plans of a project and how they stand between two times. */
export const planList = (ask: {
  projectId: string
  current: number
  size: number
  startTime: string
  endTime: string
}) => post<{ records: PlanStatistics[] }>('/plan-api/plan/app/plan/list', ask)
