import { secondsOf } from '@/functions/times'
import { topic } from '@/platform/events'
import { forgetUnsent } from '@/session'
import { latestOf } from '../calls/latest'
import { followOwner } from '../dialogs/groups'
import { isId, listOf, sameId, type Id } from '../records'
import { state, tasks } from '../state'
import type { ArrivingTask } from './types'

/** What a change of the tasks shows to be missing or outdated. `lacks.ts` asks the server for it. */
export type TaskLack = 'task' | 'content' | 'subTasks' | 'plan'
export const taskLacks = topic<{ lack: TaskLack; id: Id }>('taskLacks')

const tellLack = (lack: TaskLack, id: Id | undefined) => {
  if (isId(id)) taskLacks.emit({ lack, id })
}

/** A task without what came along. The server sends a step's status before its name, with a bar between. */
function kept({ updateMarking: _, new_column: __, ...task }: ArrivingTask) {
  const [flowItemStatus, flowItemName] = task.flowItemName?.split('|') ?? []
  return flowItemName === undefined ? task : { ...task, flowItemStatus, flowItemName }
}

/** A main task takes its sub-tasks into the archive and out of it. */
function archiveSubTasks({ id, archivedTime, archivedUserId }: ArrivingTask) {
  const before = tasks.get(id)?.archivedTime
  if (archivedTime === undefined || (archivedTime || '') === (before || '')) return
  for (const task of tasks.of(id)) tasks.patch(task.id, { archivedTime, archivedUserId })
}

/** Tells what a change touched besides the task, and a main task that is missing. */
function tellRelatives({ id, updateMarking }: ArrivingTask) {
  const { parentId, planId } = tasks.get(id) ?? {}
  if (updateMarking?.is_update_maintask || !tasks.get(parentId)) tellLack('task', parentId)
  if (updateMarking?.is_update_plan) tellLack('plan', planId)
  if (updateMarking?.is_update_content) tellLack('content', id)
  if (updateMarking?.is_update_subtask) tellLack('subTasks', id)
}

export function saveTask(arriving: ArrivingTask | readonly ArrivingTask[]) {
  const all = latestOf('task', listOf(arriving), tasks.get, saveTask, kept)
  for (const next of all.map(kept)) {
    archiveSubTasks(next)
    const task = { ...tasks.get(next.id), ...next, _time: secondsOf() }
    tasks.set(task)
    followOwner('task', task)
  }
  // Only now, for a main task may come behind its sub-tasks.
  all.forEach(tellRelatives)
}

/** Removes tasks with their sub-tasks. The main tasks and plans that counted them are outdated. */
export function forgetTask(gone: Id | readonly Id[]) {
  const ids = new Set(listOf(gone).map(String))
  // The task that is open in the archive stays.
  ids.delete(String(state.taskArchiveView))
  const removed = [...ids].flatMap((id) => [tasks.get(id) ?? [], tasks.of(id)].flat())
  // Also one that the phone doesn't have yet: it may be on its way.
  for (const id of [...ids, ...removed.map((task) => task.id)]) tasks.delete(id)
  if (ids.has(String(state.taskId))) state.taskId = 0
  new Set(removed.map(({ parentId }) => parentId)).forEach((id) => {
    if (!ids.has(String(id))) tellLack('task', id)
  })
  new Set(removed.map(({ planId }) => planId)).forEach((id) => tellLack('plan', id))
}

/** Somebody has deleted a task: what was written for it can't be saved any more. */
export function endTask(id: Id) {
  forgetTask(id)
  forgetUnsent(`task/${id}/`)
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
