import type { PlanStatistics } from '@/utils/api/plans'
import type { reqTaskInfo } from '@/utils/api/workbench'
import { answers, slice, textOf, type ReplyTo } from '../answers.ts'
import { plans, priorities, steps, tasksOf, type Plan, type Task } from '../site/messagingPlans.ts'
import { currentMembership } from '../site/memberships.ts'
import { personOf } from '../site/people.ts'
import { countsOf, findTasks } from '../site/planTasks.ts'
import { timeText } from '../site/time.ts'

const statusOf = ({ stepId }: Task) => steps.find(({ id }) => id === stepId)?.status
const isDone = (task: Task) => Boolean(task.completeTime) || statusOf(task) === 'end'
const isOverdue = (task: Task) => !isDone(task) && Boolean(task.endTime && task.endTime < timeText())
const isWaiting = (task: Task) => !isDone(task) && statusOf(task) === 'start'

const share = (part: readonly Task[], all: readonly Task[]) =>
  all.length ? Math.round((part.length / all.length) * 100) : 0

/** How many tasks fall to each name, the most first. */
function spread(from: readonly Task[], nameOf: (task: Task) => string) {
  const counts = new Map<string, number>()
  for (const task of from) counts.set(nameOf(task), (counts.get(nameOf(task)) ?? 0) + 1)
  return [...counts].map(([key, value]) => ({ key, value })).sort((one, other) => other.value - one.value)
}

const ownerOf = ({ taskUser }: Task) =>
  personOf(taskUser.find(({ owner }) => owner)?.userId)?.name ?? '未分配'

function statisticsOf({ id, name }: Plan, from: string, to: string): PlanStatistics {
  const all = tasksOf(id).filter(
    ({ startTime, endTime }) => (startTime ?? '') <= to && (endTime ?? to) >= from,
  )
  const done = all.filter(isDone)
  const overdue = all.filter(isOverdue)
  const due = all.filter(({ endTime }) => endTime && endTime < timeText())
  return {
    planName: name,
    progressStatistics: {
      planProgress: share(due, all),
      actualProgress: share(done, all),
      progressCount: all.length - done.length - all.filter(isWaiting).length,
      completeCount: done.length,
      overdueCount: overdue.length,
    },
    overduePersonnelDistribution: spread(overdue, ownerOf),
    priorityDistribution: spread(overdue, ({ priorityLevel }) => priorities[priorityLevel - 1]?.name ?? ''),
  }
}

export default answers({
  'POST /api/plan/task/status/accounting': ({ me }): ReplyTo<typeof reqTaskInfo> => {
    const projectId = currentMembership(me)?.projectId ?? ''
    return countsOf(findTasks(Number(me.id), projectId, { projectId }))
  },
  'POST /api/plan/app/plan/list': ({ body }) => {
    const found = [...plans.values()].filter(({ projectId }) => projectId === textOf(body.projectId))
    const records = slice(found, body).map((plan) =>
      statisticsOf(plan, textOf(body.startTime), textOf(body.endTime) || timeText()),
    )
    return { records, total: found.length }
  },
})
