import type { DayMark } from '@/components/show/MonthCalendar/days'
import type { AttendanceDay } from '@/utils/api/realname'

/** The days of a month ("2026-05") with records. Their times tell the day, but no year: "05-08 07:12:40". */
export const clockMarks = (days: readonly AttendanceDay[], month: string): DayMark[] =>
  days.flatMap(({ records }) =>
    (records ?? []).slice(0, 1).map(({ time }) => ({
      date: `${month.slice(0, 4)}-${time.split(' ')[0]}`,
      info: '打卡',
    })),
  )
