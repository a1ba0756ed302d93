import { modalConfirm } from '@/functions/modals'
import { taskList, taskOne, type TaskListQuery } from '../api/tasks'
import type { CallResult } from '../calls/call'
import { changesOf, type PageReply } from '../calls/changes'
import { askAgain, onEraEnd, sharing } from '../calls/era'
import { parameterError } from '../calls/failure'
import { isId, listOf, moment, sameId, type Id } from '../records'
import { state, tasks } from '../state'
import { whenPersonKnown } from '../users/person'
import { forgetTask, saveTask } from './cache'
import type { ArrivingTask } from './types'

interface TaskList {
  query?: { planId?: Id; projectId?: string; parentId?: Id; size?: number }
  stamp?: string
  keep(records: readonly ArrivingTask[]): void
}

/** Loads a list of tasks page by page; answers whether the person wanted all of a very long one. */
async function loadTasks({ query = {}, stamp, keep }: TaskList): Promise<boolean> {
  await whenPersonKnown(tasks)
  for await (const page of changesOf({ ask: taskList, query, stamp })) {
    const { records, deleted_id, current, pages, to } = page
    keep(records)
    if (deleted_id.length) forgetTask(deleted_id)
    if (current < pages && current % 30 === 0) {
      const goesOn = await modalConfirm(`数据已超过${to ?? 0}条，是否继续加载？`)
      if (!goesOn) return false
    }
  }
  return true
}

/** Loads all tasks of the person, or what has changed in them. */
export const getTasks = () => loadTasks({ stamp: 'tasks', keep: saveTask })

/** More tasks than any plan has: they come in one page. */
const all = 999_999

/** Loads all tasks of a plan, or what has changed in them; "all_task" stands for every plan of the project. */
export const getTaskForPlan = (planId: Id) =>
  loadTasks({
    query: planId === 'all_task' ? { projectId: state.projectId, size: all } : { planId, size: all },
    stamp: `tasks of ${planId}`,
    keep: saveTask,
  })

/** Loads the sub-tasks of a task. Those that the server lacks go once all are in. */
export async function getTaskForParent(parentId: Id): Promise<void> {
  const then = moment()
  const sent = new Set<string>()
  const complete = await loadTasks({
    query: { parentId },
    keep(records) {
      records.forEach(({ id }) => sent.add(String(id)))
      saveTask(records)
    },
  })
  if (complete) tasks.retain((task) => !sameId(task.parentId, parentId) || sent.has(String(task.id)), then)
}

const noFilter = {
  ...{ archived: '', assistUserId: '', deleted: '', endTime: '', owner: '', ownerUserId: '', parentId: '' },
  ...{ priorityLevel: '', startTime: '', status: '', taskId: '', statusName: '', taskName: '' },
  ...{ assistUserIdList: [], columnIds: [], ownerUserIdList: [] },
  ...{ priorityLevelList: [], statusIdList: [], statusList: [] },
  taskOverdue: false,
}

/** Finds tasks. They are in the cache by then, from where they are shown; the answer tells which and in what order. */
export async function reqTasksList(
  query: Partial<TaskListQuery>,
): Promise<CallResult<PageReply<ArrivingTask>>> {
  const { data, msg } = await taskList({
    ...noFilter,
    ...query,
    planId: query.planId === 'all_task' ? '' : (query.planId ?? ''),
  })
  const records = listOf(data?.records)
  saveTask(records)
  return { data: { ...data, records }, msg }
}

let waiting: ReturnType<typeof setTimeout> | undefined
onEraEnd(() => clearTimeout(waiting))

/** Loads the person's tasks, after a delay if one is given; a further call restarts it. */
export function getTaskForDashboard(delay = 0) {
  clearTimeout(waiting)
  const load = () =>
    sharing('tasks', getTasks).catch((failure: unknown) => console.warn('No tasks:', failure))
  if (delay > 0) waiting = setTimeout(load, delay)
  else void load()
}

type TaskQuery = Parameters<typeof taskOne>[0]

async function loadTask(data: TaskQuery): Promise<CallResult<ArrivingTask>> {
  const answer = await taskOne(data)
  saveTask(answer.data)
  return answer
}

/** Loads a task. Whoever asks for the same one meanwhile gets the same answer. */
export async function getTaskOne(query: Id | TaskQuery | undefined): Promise<CallResult<ArrivingTask>> {
  const { taskId, ...rest } = typeof query === 'object' ? query : { taskId: query }
  if (!isId(taskId)) throw parameterError()
  return sharing(`task ${taskId}`, () => loadTask({ taskId, ...rest }))
}

/** Brings a task in the cache up to date; whoever asks for it has other things to do. */
export function refreshTask(taskId: Id | undefined) {
  if (!isId(taskId)) return
  askAgain(`task ${taskId}`, () => loadTask({ taskId })).catch((failure) => console.warn('No task:', failure))
}
