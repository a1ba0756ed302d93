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

/** A function whose records can be linked to a task: a form ("erp") or a kind of approval ("oa"). */
export interface RelationMenuItem {
  id: string
  title: string
  /** A picture's name; of an approval the class of its icon and a colour. */
  svgImg: string
  relatedFunctionsType: string
  /** Its page; that of a form names the `modelId`. */
  component: string
}

export const getRelationList = (ask: { managementType: number }) =>
  post<{ id: string; title: string; children: RelationMenuItem[] }[]>('/plan-api/plan/relation/list', ask)
