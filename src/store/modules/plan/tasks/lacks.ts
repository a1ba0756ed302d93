import { refreshPlan } from '../plans/load'
import type { Id } from '../records'
import { taskLacks, type TaskLack } from './cache'
import { getTaskContent } from './details'
import { getTaskForParent, refreshTask } from './load'

/* The cache tells what it lacks, and here the server is asked for it. */

const ask: Record<TaskLack, (id: Id) => unknown> = {
  task: refreshTask,
  plan: refreshPlan,
  content: getTaskContent,
  subTasks: (id) => getTaskForParent(id).catch((failure) => console.warn('No sub-tasks:', failure)),
}

taskLacks.on(({ lack, id }) => void ask[lack](id))
