import { secondsOf } from '@/functions/times'
import { followOwner } from '../dialogs/groups'
import { saveColumn } from '../plans/cache'
import { refreshPlan } from '../plans/load'
import { isId, listOf, sameId, type Id } from '../records'
import { state, tasks } from '../state'
import { getTaskContent } from './details'
import { getTaskForParent, refreshTask } from './load'
import type { ArrivingTask, TaskRecord } from './types'

/** The server sends a step's status before its name, with a bar between. */
export function splitFlow<T extends Partial<TaskRecord>>(task: T): T {
  const [flowItemStatus, flowItemName] = task.flowItemName?.split('|') ?? []
  return flowItemName === undefined ? task : { ...task, flowItemStatus, flowItemName }
}

/** A task's row on the board, closed and at rest. */
export const asRow = <T extends ArrivingTask>(task: T) => ({
  ...task,
  isAdd: false,
  isAddIconShow: false,
  isLoading: 0,
})

/** A main task takes its sub-tasks into the archive and out of it. */
function archiveSubTasks({ id, archivedTime, archivedUserId }: ArrivingTask) {
  const before = tasks.get(id)?.archivedTime
  if (archivedTime === undefined || (archivedTime || '') === (before || '')) return
  const own = tasks.list.value.filter(({ parentId }) => sameId(parentId, id))
  own.forEach((task) => tasks.patch(task.id, { archivedTime, archivedUserId }))
}

/** Asks for what a change touched besides the task, and for a main task that is missing. */
function askForRelatives({ id, updateMarking }: ArrivingTask) {
  const { parentId, planId } = tasks.get(id) ?? {}
  if (isId(parentId) && (updateMarking?.is_update_maintask || !tasks.get(parentId))) refreshTask(parentId)
  if (updateMarking?.is_update_plan) refreshPlan(planId)
  if (updateMarking?.is_update_content) void getTaskContent(id)
  if (updateMarking?.is_update_subtask)
    getTaskForParent(id).catch((failure) => console.warn('No sub-tasks:', failure))
}

export function saveTask(arriving: ArrivingTask | readonly ArrivingTask[]) {
  const all = listOf(arriving)
  for (const { updateMarking: _, new_column: __, ...next } of all) {
    archiveSubTasks(next)
    const task = { ...tasks.get(next.id), ...splitFlow(next), _time: secondsOf() }
    tasks.set(task)
    followOwner('task', task)
  }
  // Only now, for a main task may come behind its sub-tasks.
  all.forEach(askForRelatives)
}

/** Removes tasks with their sub-tasks, and asks again for the main tasks and plans that counted them. */
export function forgetTask(gone: Id | readonly Id[]) {
  const ids = new Set(listOf(gone).map(String))
  // The task that is open in the archive stays.
  ids.delete(String(state.taskArchiveView))
  const removed = tasks.list.value.filter(
    (task) => ids.has(String(task.id)) || ids.has(String(task.parentId)),
  )
  removed.forEach(({ id }) => tasks.delete(id))
  if (ids.has(String(state.taskId))) state.taskId = 0
  new Set(removed.map(({ parentId }) => parentId)).forEach((id) => {
    if (isId(id) && !ids.has(String(id))) refreshTask(id)
  })
  new Set(removed.map(({ planId }) => planId)).forEach(refreshPlan)
}

export function addTaskSuccess({ new_column, ...task }: ArrivingTask) {
  if (new_column) saveColumn(new_column)
  saveTask(task)
  refreshPlan(tasks.get(task.id)?.planId)
}

/** Remembers a task that was completed in this run. */
export function saveTaskCompleteTemp(taskId: Id) {
  const id = Number(taskId)
  if (Number.isInteger(id) && !state.taskCompleteTemps.includes(id))
    state.taskCompleteTemps = [...state.taskCompleteTemps, id]
}

/** Forgets one of them; `true` forgets all. */
export function forgetTaskCompleteTemp(taskId: Id | true) {
  state.taskCompleteTemps = taskId === true ? [] : state.taskCompleteTemps.filter((id) => !sameId(id, taskId))
}
