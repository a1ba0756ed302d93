import { openOverlay } from '@/platform/overlay'
import type { TaskRecord } from '@/store/modules/plan'
import { isDone, saveTaskChange, taskNow } from './operations'
import TimesSheet from './TimesSheet.vue'

const minute = (time: string | null | undefined) => time?.slice(0, 16)

/** Asks for the start and the end of a task, and saves what was changed of them with a note on why. */
export async function changeTimes(task: TaskRecord, note: string | null): Promise<void> {
  const { id: taskId, startTime, endTime } = task
  const times = await openOverlay<readonly [string, string]>(TimesSheet, { startTime, endTime }).result
  if (!times) return
  const save = async () => {
    const now = await taskNow(taskId)
    const start = times[0] === minute(startTime) ? (minute(now.startTime) ?? times[0]) : times[0]
    const end = times[1] === minute(endTime) ? (minute(now.endTime) ?? times[1]) : times[1]
    if (start > end) throw '同事刚刚也改了时间，请重新选择'
    await saveTaskChange({ taskId, times: [start, end, note] })
  }
  await isDone(save())
}
