import { openOverlay } from '@/platform/overlay'
import type { TaskRecord } from '@/store/modules/plan'
import { editTask } from './operations'
import TimesSheet from './TimesSheet.vue'

/** Asks for the start and the end of a task, and saves them with a note on why they change. */
export async function changeTimes(task: TaskRecord, note: string | null): Promise<void> {
  const { id, startTime, endTime } = task
  const times = await openOverlay<readonly [string, string]>(TimesSheet, { startTime, endTime }).result
  if (times) await editTask({ taskId: id, times: [...times, note] })
}
