import { token } from '@/session'
import { planURL } from '@/settings'
import { post, read, request, sendFile } from '../request'

type Id = string | number

/** Somebody who sees what a push brings, by their id and name on the plan server. */
export interface Viewer {
  key: Id
  value?: string | null
}

/** What people set of a push. */
export interface PushSettings {
  name: string
  loopUnit: string
  visibilityAppointor: readonly Viewer[]
}

/** A question to the assistant that is asked again and again. */
export interface ScheduledTaskRecord extends Partial<PushSettings> {
  id: Id
  aiQueryId?: Id
}

/** What it brought once. */
export interface PushRecord {
  /** The rows, as JSON. */
  recordInfoData?: string | null
  recordInfo?: string | null
  createTime?: string
}

export interface ScheduledTaskInfo extends Partial<ScheduledTaskRecord> {
  /** How the rows of all its deliveries are shown, as JSON. */
  recordInfoJson?: string | null
  pushRecordVoList?: PushRecord[] | null
}

const at = (operation: string) => `/plan-api/plan/task/sch/${operation}`

export const ScheduledTask = {
  SchTask: () => read.post<ScheduledTaskRecord[] | null>(at('list')),
  /** `aiQueryId` is the answer whose question is repeated. */
  AddTask: (push: PushSettings & { aiQueryId: Id }) =>
    post<{ id: Id }>(at('add/with/ai'), { ...push, loopTime: '' }),
  TaskInfo: (taskId: Id) => read.post<ScheduledTaskInfo | null>(at('info'), { taskId }),
  UpdateTask: (taskId: Id, push: PushSettings) =>
    post<ScheduledTaskRecord | null>(at('update'), { taskId, ...push }),
  DelTask: (taskId: Id) => post(at('del'), { taskId }),
}

/** Makes a task of an answer; the file, if there is one, is its attachment. */
export async function addTaskWithAi(task: Record<string, string | number>, file?: string): Promise<void> {
  if (!file) {
    const header = { 'Content-Type': 'application/x-www-form-urlencoded' }
    await request({ method: 'POST', url: '/plan-api/plan/task/add/with/ai', header, data: task })
    return
  }
  await sendFile({
    url: `${planURL}/api/plan/task/add/with/ai`,
    headers: { token: token() },
    ...{ file, field: 'fileAddParam.file', fields: task },
  })
}
