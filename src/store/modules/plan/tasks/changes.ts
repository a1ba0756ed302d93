import { modalConfirm } from '@/functions/modals'
import { NoReply } from '@/platform/network'
import {
  addSubTask,
  addTask,
  deleteTask,
  editTask,
  moveTask,
  type NewTask,
  type TaskMove,
} from '../api/tasks'
import type { CallResult } from '../calls/call'
import { parameterError } from '../calls/failure'
import { untilLatest } from '../calls/latest'
import { cancelLoad, setLoad } from '../calls/loads'
import { saveColumn } from '../plans/cache'
import { refreshPlan } from '../plans/load'
import { isId, type Id } from '../records'
import { state, tasks } from '../state'
import { endTask, saveTask } from './cache'
import { timeConflict } from './conflicts'
import { refreshTask } from './load'
import type { ArrivingTask, TaskChange } from './types'

/** Keeps a new task with the column that came along. Its plan counts one more. */
export function addTaskSuccess({ new_column, ...task }: ArrivingTask) {
  if (new_column) saveColumn(new_column)
  saveTask(task)
  refreshPlan(tasks.get(task.id)?.planId)
}

/** Adds a task; a new column may come with it. */
export async function taskAdd({ columnId, ...task }: NewTask): Promise<CallResult<ArrivingTask>> {
  const column = Array.isArray(columnId) ? columnId.find(Boolean) : columnId
  const answer = await addTask({ ...task, columnId: column })
  addTaskSuccess(answer.data)
  return answer
}

/** Adds a sub-task to the task of `taskId`. */
export async function taskAddSub(task: NewTask & { taskId: Id }): Promise<CallResult<ArrivingTask>> {
  const answer = await addSubTask(task)
  addTaskSuccess(answer.data)
  return answer
}

/** Runs a change of a task: its row is busy meanwhile, and after a failure it shows what the server has. */
async function changing<T>(taskId: Id, change: () => Promise<T>): Promise<T> {
  const key = `task-${taskId}`
  setLoad({ key, delay: 300 })
  try {
    return await change()
  } catch (failure) {
    refreshTask(taskId)
    throw failure
  } finally {
    cancelLoad(key)
  }
}

/** Changes a task; `data` is what became of it. */
export const taskEdit = (change: TaskChange): Promise<CallResult<ArrivingTask>> =>
  changing(change.taskId, async () => {
    const answer = await editTask(change)
    saveTask(answer.data)
    await untilLatest(answer.data)
    return answer
  })

/** The same, but if its new times touch other tasks the person is asked first; a no rejects without a word. */
export async function taskUpdate(change: TaskChange): Promise<CallResult<ArrivingTask>> {
  const conflict = timeConflict(change, tasks.list.value)
  if (conflict && !(await modalConfirm(conflict))) throw new NoReply('aborted')
  return taskEdit(change)
}

/** Moves a task to another column or plan. */
export async function moveTaskReq(move: TaskMove): Promise<void> {
  await changing(move.taskId, () => moveTask(move))
  // Its new place has names, which only the server knows.
  refreshTask(move.taskId)
}

export async function removeTask({ taskId }: { taskId: Id }): Promise<CallResult<unknown>> {
  if (!isId(taskId)) throw parameterError()
  return changing(taskId, async () => {
    const answer = await deleteTask(taskId)
    state.taskArchiveView = 0
    endTask(taskId)
    return answer
  })
}
