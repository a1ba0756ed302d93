import type { PlanLogRecord } from '../../src/utils/api/plans.ts'
import { tasks, type Task } from './messagingPlans.ts'
import { timeText } from './time.ts'

interface Entry {
  planId: number
  taskId: number
  userId: number
  detail: string
  record?: PlanLogRecord['record']
  at: number
}

/** What was done in the plans, the latest last. */
const entries: Entry[] = []

/** Notes what somebody did to a task. */
export const noteChange = ({
  task,
  at = Date.now(),
  ...rest
}: Pick<Entry, 'userId' | 'detail' | 'record'> & { task: Task; at?: number }) =>
  // That of a sub-task is told by its main task.
  void entries.push({ ...rest, at, planId: task.planId, taskId: task.parentId || task.id })

const segments = ['凌晨', '上午', '下午', '晚上']

const entryOf = ({ at, userId, detail, record, taskId }: Entry): PlanLogRecord => {
  const time = new Date(at)
  const name = tasks.get(taskId)?.name
  return {
    detail,
    userId,
    record: record ?? null,
    planTask: name ? { name } : null,
    time: {
      ymd: timeText(at).slice(5, 10),
      week: `星期${'日一二三四五六'[time.getDay()]}`,
      segment: segments[Math.floor(time.getHours() / 6)] ?? '',
      hi: timeText(at).slice(11, 16),
    },
  }
}

/** What was done to a task, or without one in a plan, the latest first. */
export const logOf = (planId: number, taskId: number): PlanLogRecord[] =>
  entries
    .filter((entry) => (taskId ? entry.taskId === taskId : entry.planId === planId))
    .sort((one, other) => other.at - one.at)
    .map(entryOf)
