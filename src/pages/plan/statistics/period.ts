import dayjs, { type Dayjs } from 'dayjs'

/** A week begins on Monday. */
const monday = (day: Dayjs) => day.subtract((day.day() + 6) % 7, 'days')
const last = (days: number) => (today: Dayjs) => [today.subtract(days - 1, 'days'), today] as const
const month = (back: number) => (today: Dayjs) => {
  const day = today.startOf('month').subtract(back, 'months')
  return [day, day.endOf('month')] as const
}

/** The periods that can be looked at, and the days that each of them spans. */
export const periods = [
  { text: '近7天', value: 'seven', days: last(7) },
  {
    text: '本周',
    value: 'theWeek',
    days: (today: Dayjs) => [monday(today), monday(today).add(6, 'days')] as const,
  },
  { text: '近14天', value: 'fourteen', days: last(14) },
  { text: '本月', value: 'thisMonth', days: month(0) },
  { text: '近30天', value: 'thirty', days: last(30) },
  { text: '上月', value: 'lastMonth', days: month(1) },
] as const

export type PeriodName = (typeof periods)[number]['value']

/** The first and the last day, as "YYYY-MM-DD". */
export function daysOf(name: PeriodName, today = dayjs()): { startTime: string; endTime: string } {
  const [start, end] = periods.find(({ value }) => value === name)!.days(today)
  return { startTime: start.format('YYYY-MM-DD'), endTime: end.format('YYYY-MM-DD') }
}
