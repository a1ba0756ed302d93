import { timeText } from './time.ts'

/** A record as lists show it; the values stand beside these. */
export interface ModelRecord {
  id: string
  f_flow_task_id: string
  /** 1 passed, 2 refused, 3 under review, 4 withdrawn; none without a flow. */
  flowState?: number
  /** The approval that it runs through. */
  flowId?: string
  creatorUserId: string
  creatorTime: string
  values: Record<string, unknown>
}

let lastId = 880_000

export const newRecord = (
  values: ModelRecord['values'],
  creatorUserId: string,
  at = Date.now(),
): ModelRecord => {
  const id = String(++lastId)
  return { id, f_flow_task_id: id, creatorUserId, creatorTime: timeText(at), values }
}
