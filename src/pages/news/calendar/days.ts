import dayjs from 'dayjs'
import type { TaskRecord } from '@/store/modules/plan'

type Span = Pick<TaskRecord, 'startTime' | 'endTime'>

/** Whether a task runs on a day, or in a month: "2026-05-01", "2026-05". */
export const runsIn = ({ startTime, endTime }: Span, period: string) =>
  !!startTime &&
  !!endTime &&
  startTime.slice(0, period.length) <= period &&
  endTime.slice(0, period.length) >= period

/** The days of a month on which any of the tasks runs. */
export function busyDays(tasks: readonly Span[], month: string): string[] {
  const first = dayjs(`${month}-01`)
  const days = Array.from({ length: first.daysInMonth() }, (_, at) =>
    first.add(at, 'day').format('YYYY-MM-DD'),
  )
  return days.filter((day) => tasks.some((task) => runsIn(task, day)))
}
