import { usePlanStore, type TaskRecord } from '@/store/modules/plan'
import { dialogMembers } from '@/store/modules/plan/api/dialogs'
import { listOf } from '@/store/modules/plan/records'

/* Who and what can be mentioned in a chat. */

export interface Choice {
  id: number
  name: string
  tip?: string
}

export interface Group {
  label?: string
  list: readonly Choice[]
}

/** The members of a conversation; from three on, all of them can be called at once. */
export async function membersOf(dialogId: number): Promise<Group[]> {
  const plan = usePlanStore()
  const { data } = await dialogMembers({ dialogId, getuser: 1 })
  const list = listOf(data).map(({ userId, nickname }) => ({ id: userId, name: nickname ?? '' }))
  if (plan.dialogById(dialogId)) await plan.saveDialog({ id: dialogId, people: list.length })
  if (list.length <= 2) return list.length ? [{ list }] : []
  return [{ list: [{ id: 0, name: '所有人', tip: '提示所有成员' }] }, { label: '成员', list }]
}

const most = 100
const never = '2099-12-31 23:59:59'
const choiceOf = ({ id, name, completeTime }: TaskRecord): Choice => ({
  id,
  name: name ?? '',
  tip: completeTime ? '已完成' : undefined,
})

/** The first ones by a time; those without it come where the end of time would. */
const firstBy = (tasks: readonly TaskRecord[], time: 'completeTime' | 'endTime', latest = false) =>
  [...tasks]
    .sort((one, other) => {
      const [a, b] = [one[time] || never, other[time] || never]
      return a === b ? 0 : a < b === latest ? 1 : -1
    })
    .slice(0, most)
    .map(choiceOf)

async function tasksOfPlan(dialogId: number): Promise<readonly TaskRecord[]> {
  const plan = usePlanStore()
  const own = plan.cachePlans.find((one) => one.dialogId === dialogId)
  const planId = own?.id ?? plan.cacheTasks.find((task) => task.dialogId === dialogId)?.planId
  if (!planId) return []
  await plan.getTaskForPlan(planId)
  return plan.cacheTasks.filter(
    (task) => String(task.planId) === String(planId) && !task.parentId && !task.archivedTime,
  )
}

/** The tasks of the conversation's plan, and those of the person. */
export async function tasksFor(dialogId: number): Promise<Group[]> {
  const plan = usePlanStore()
  const ofPlan = await tasksOfPlan(dialogId).catch((failure) => {
    console.warn('No tasks of the plan:', failure)
    return []
  })
  return [
    { label: '计划任务', list: firstBy(ofPlan, 'completeTime', true) },
    { label: '我的待完成任务', list: firstBy(plan.transforTasks(plan.dashboardTask.all), 'endTime') },
    { label: '我协助的任务', list: firstBy(plan.assistTask, 'endTime') },
  ].filter(({ list }) => list.length)
}
