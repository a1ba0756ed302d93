/*
 * Loads what belongs to a single task (its content, files and steps) and the priority levels, and
 * puts the replies into the shared stores. Opening a task ties this together: the task itself is
 * awaited first, and the rest then loads side by side without holding up the caller. Loads that
 * run in the background log their failures, while the others reject so that the caller can react.
 */
import { modalWarning } from '@/functions/modals'
import { reasonOf } from '@/platform/feedback'
import { deleteTaskFile, priorityLevels, taskContent, taskFileList, taskFlow } from '../api/tasks'
import type { CallResult } from '../calls/call'
import { withoutGone } from '../calls/latest'
import { isId, listOf, moment, sameId, type Id } from '../records'
import { state, taskContents, taskFiles, taskFlowItems, taskFlows, tasks } from '../state'
import { saveTaskBrowse } from '../stored'
import { saveTask } from './cache'
import { getTaskForParent, getTaskOne } from './load'
import type { TaskFile, TaskFlow, TaskFlowItem, TaskPriorityLevel } from './types'

export async function getTaskContent(taskId: Id): Promise<void> {
  if (!isId(taskId)) return
  try {
    const { data } = await taskContent(taskId)
    // Merged over what is there, so fields that this reply leaves out survive; an empty reply
    // changes nothing.
    if (data) taskContents.set({ ...taskContents.get(data.taskId), ...data })
  } catch (failure) {
    console.warn('No content of the task:', failure)
  }
}

/** Loads the files of a task. Those that the server lacks go. */
export async function taskFile(taskId: Id): Promise<void> {
  // Taken before the request goes out, since the reply can't speak for what happens after that.
  const then = moment()
  const { data } = await taskFileList(taskId)
  const present = withoutGone(listOf(data), { id: taskFiles })
  const sent = new Set(present.map(({ id }) => String(id)))
  const isOther = (file: TaskFile) => !sameId(file.taskId, taskId)
  taskFiles.retain((file) => isOther(file) || sent.has(String(file.id)), then)
  for (const file of present) taskFiles.set({ ...file, taskId: Number(taskId) })
  // Counted from the store once the old files are gone and the new ones are in, so the number
  // agrees with the list.
  tasks.patch(taskId, { fileNum: taskFiles.list.value.filter((file) => !isOther(file)).length })
}

/** The same for who has other things to do. */
export async function getTaskFiles(taskId: Id): Promise<void> {
  if (!isId(taskId)) return
  await taskFile(taskId).catch((failure) => console.warn('No files of the task:', failure))
}

export async function removeFileApi({ fileId }: { fileId: Id }): Promise<void> {
  // The file leaves the store only after the server has deleted it; a failure rejects and keeps
  // it.
  await deleteTaskFile(fileId)
  forgetTaskFile(fileId)
}

export const forgetTaskFile = (gone: Id | readonly Id[]) => listOf(gone).forEach(taskFiles.delete)

/** Makes a task the open one and loads all of it; 0 closes it. */
export async function openTask(task: Id | { id: Id }): Promise<void> {
  const id = Number(typeof task === 'object' ? task.id : task)
  state.taskId = state.taskArchiveView = id
  if (id <= 0) return
  try {
    await getTaskOne({ taskId: id, archived: 'all' })
  } catch (failure) {
    const close = () => {
      // The person may have opened another task while the warning was up, and that one must stay
      // open.
      if (state.taskId === id) state.taskId = 0
    }
    void modalWarning({ content: reasonOf(failure), onOk: close })
    return
  }
  void getTaskContent(id)
  void getTaskFiles(id)
  getTaskForParent(id).catch((failure) => console.warn('No sub-tasks:', failure))
  // Reached only after the task has loaded, so one that failed to open isn't remembered as looked
  // at.
  saveTaskBrowse(id)
}

type Flow = TaskFlow & { turns?: readonly TaskFlowItem[] }

/** Loads the steps that a task goes through, or without one those of a plan. */
export async function getTaskFlow(ask: { taskId: Id; planId?: Id }): Promise<CallResult<Flow>> {
  const answer = await taskFlow({ taskId: ask.taskId, planId: ask.planId || 0 })
  // The steps go to their own store, so the flow is kept without them, under the id that was asked
  // for.
  const { turns, ...flow } = { ...answer.data, taskId: Number(ask.taskId) }
  if (isId(ask.taskId)) taskFlows.set(flow)
  const present = tasks.get(ask.taskId)
  for (const step of listOf(turns)) {
    taskFlowItems.set(step)
    // The step has another name by now: it has it for every task.
    if (present && sameId(present.flowItemId, step.id) && present.flowItemName !== step.name) {
      const there = tasks.list.value.filter(({ flowItemId }) => sameId(flowItemId, step.id))
      // Status and name are joined because saveTask splits them at the bar: "progress|进行中" becomes
      // the status progress and the name 进行中.
      saveTask(there.map(({ id }) => ({ id, flowItemName: `${step.status}|${step.name}` })))
    }
  }
  return answer
}

export async function getTaskPriority(): Promise<CallResult<TaskPriorityLevel[]>> {
  const answer = await priorityLevels()
  state.taskPriority = listOf(answer.data)
  return answer
}
