import { messageError, modalConfirm, toldOf } from '@/functions/modals'
import { toast, whileLoading } from '@/platform/feedback'
import { usePlanStore, type TaskChange, type TaskFlowItem, type TaskRecord } from '@/store/modules/plan'

/* What people do to a task, wherever it is shown. Each says how it went; the store has what became of the task. */

/** A task as the server has it now: what a colleague has changed must be known before the next change. */
export async function taskNow(taskId: number): Promise<TaskRecord> {
  const plan = usePlanStore()
  const { data } = await plan.getTaskOne({ taskId, archived: 'all' })
  // Somebody may have told of it since.
  return plan.taskById(taskId) ?? data
}

/** Saves a change, for what says by itself how that goes; rejects when it fails. */
export async function saveTaskChange(change: TaskChange, done = '修改完成'): Promise<void> {
  const plan = usePlanStore()
  await plan.taskEdit(change)
  toast(done)
  void plan.updateTaskList()
}

/** Waits until something is done, and says why it wasn't. */
export async function isDone(work: Promise<unknown>, doing = '修改中...'): Promise<boolean> {
  try {
    await whileLoading(work, doing)
    return true
  } catch (failure) {
    messageError(toldOf(failure))
    return false
  }
}

/** Saves a change at once; answers whether it was done. */
export const editTask = (change: TaskChange, { doing, done }: { doing?: string; done?: string } = {}) =>
  isDone(saveTaskChange(change, done), doing)

/** Puts a task into another step. It shows there at once, and goes back if that is refused. */
export async function toStep(task: TaskRecord, { id, name, status }: TaskFlowItem): Promise<void> {
  const plan = usePlanStore()
  const { flowItemId, flowItemName, flowItemStatus } = task
  const step = { flowItemId: id, flowItemName: name, flowItemStatus: status }
  await plan.saveTask({ id: task.id, ...step })
  const isDone = await editTask({ taskId: task.id, ...step }, { done: '修改成功' })
  if (!isDone) {
    // Somebody may have chosen another one meanwhile, or deleted the task: then it must not come back.
    if (plan.taskById(task.id)?.flowItemId === id)
      await plan.saveTask({ id: task.id, flowItemId, flowItemName, flowItemStatus })
    return
  }
  void plan.saveTaskBrowse(task.id)
  // Lists of open tasks keep showing what was completed in this run.
  await (status === 'end' ? plan.saveTaskCompleteTemp : plan.forgetTaskCompleteTemp)(task.id)
}

/** Asks, and deletes a task; answers whether it is gone. */
export const deleteTask = (task: TaskRecord): Promise<boolean> => {
  const what = task.parentId ? '子任务' : '任务'
  return modalConfirm({
    title: `删除${what}`,
    content: `你确定要删除${what}【${task.name ?? ''}】吗?`,
    okText: '确认',
    async onOk() {
      const plan = usePlanStore()
      await plan.removeTask({ taskId: task.id })
      void plan.updateTaskList()
      return '删除成功'
    },
  })
}
