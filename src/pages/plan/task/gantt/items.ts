import { isOverdue } from '@/areas/tasks/task'
import { dateOf, secondsOf } from '@/functions/times'
import type { TaskPriorityLevel, TaskRecord } from '@/store/modules/plan'
import type { Span } from './geometry'

/** What the chart shows of a thing that takes time. */
export interface GanttItem {
  id: number
  label: string
  complete: boolean
  overdue: boolean
  time: Span
  color: string
}

const endOfDay = (time: number) => new Date(time).setHours(23, 59, 59, 0)

/** When a task is drawn: without times of its own, on the day after its creation; never shorter than a minute. */
export function spanOf({ startTime, endTime, createTime }: TaskRecord): Span {
  const created = secondsOf(createTime) * 1000
  const start = startTime ? dateOf(startTime).getTime() : created
  const end = endTime ? dateOf(endTime).getTime() : created + 86_400_000
  return { start, end: Math.max(start + 60_000, end === start ? endOfDay(end) : end) }
}

export const itemOf = (task: TaskRecord, levels: readonly TaskPriorityLevel[], time: Span): GanttItem => ({
  id: task.id,
  label: task.name ?? '',
  complete: !!task.completeTime,
  overdue: isOverdue(task),
  time,
  color: levels.find(({ priority }) => priority === task.priorityLevel)?.color ?? '#058ce4',
})

/** Narrows the chart to a step, or with "user:" to those whom somebody answers for. */
export interface FlowFilter {
  value?: string | number
  userId?: number
}

export function passes(task: TaskRecord, { value = '', userId }: FlowFilter): boolean {
  if (String(value).startsWith('user:'))
    return !!task.taskUser?.some((one) => one.owner && one.userId === userId)
  return !(Number(value) > 0) || task.flowItemId === Number(value)
}
