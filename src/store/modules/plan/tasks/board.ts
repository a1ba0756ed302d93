import { call } from '../calls/call'
import type { PageReply } from '../calls/changes'
import { listOf, sameId } from '../records'
import { state, tasks } from '../state'
import { asRow, splitFlow } from './cache'
import type { ArrivingTask, TaskRecord } from './types'

const everything = {
  current: 1,
  size: 999_999,
  status: '',
  ownerUserId: '',
  taskName: '',
  taskId: '',
  columnIds: [],
  archived: '',
  deleted: '',
  startTime: '',
  endTime: '',
  priorityLevel: '',
  owner: '',
  ownerUserIdList: [],
  assistUserId: '',
  assistUserIdList: [],
  statusList: [],
  parentId: '',
}

const setBoard = (change: Partial<typeof state.allTaskObj>) =>
  void (state.allTaskObj = { ...state.allTaskObj, ...change })

/** Loads all tasks of the current plan for its board. */
export async function getAllTaskList(query: Partial<typeof everything> = {}): Promise<void> {
  const { planId, projectId } = state
  setBoard({ loading: true })
  try {
    const { data } = await call<PageReply<ArrivingTask> | null>({
      url: '/api/plan/task/list',
      data: {
        ...everything,
        planId: planId === 'all_task' ? '' : planId,
        projectId,
        ...query,
        timerange: '0,0',
      },
      harmless: true,
    })
    // The person may have gone on to another plan.
    if (planId !== state.planId) return
    const allTask = listOf(data?.records).map((task) => asRow(splitFlow(task)))
    setBoard({ allTask, total: data?.total ?? 0 })
  } catch (failure) {
    console.warn('No tasks of the plan:', failure)
  } finally {
    setBoard({ loading: false })
  }
}

/** Puts a task into a list; only one row at a time takes a new task, and none without a task. */
function withTask(list: readonly TaskRecord[], task: TaskRecord | undefined): readonly TaskRecord[] {
  return list.map((row) => {
    if (task && sameId(row.id, task.id)) return task
    return row.isAdd && (!task || task.isAdd) ? { ...row, isAdd: false } : row
  })
}

/** Puts a changed task into the board's list. */
export const setAllTask = (task?: TaskRecord) =>
  setBoard({ allTask: withTask(state.allTaskObj.allTask, task) })

/** The same for the cache. */
export const setCacheTasks = (task?: TaskRecord) => withTask(tasks.list.value, task).forEach(tasks.set)

/** Makes the lists of tasks load again. */
export const updateTaskList = () => void (state.isUpdate = !state.isUpdate)

/** Makes the lists of a task's files load again. */
export const changeFileUpload = () => void (state.isUpdateFileupLoad = !state.isUpdateFileupLoad)
