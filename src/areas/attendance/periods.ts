import dayjs from 'dayjs'

/** The periods of the rankings. 近7天 is eight days on purpose: seven before today, and today. 近30天 is alike. */
export const periods = [
  { text: '今日', value: 1, first: 0, last: 0 },
  { text: '昨日', value: 2, first: 1, last: 1 },
  { text: '近7天', value: 3, first: 7, last: 0 },
  { text: '近30天', value: 4, first: 30, last: 0 },
]

/** A range of days, as the calls take it. Without one there are no bounds. */
export const within = ([startTime = '', endTime = '']: readonly string[]) => ({ startTime, endTime })

/** The days of a period, by its value. */
export function daysOf(value: number) {
  const { first, last } = periods.find((period) => period.value === value) ?? { first: 0, last: 0 }
  const dayBack = (days: number) => dayjs().subtract(days, 'days').format('YYYY-MM-DD')
  return within([`${dayBack(first)} 00:00:00`, `${dayBack(last)} 23:59:59`])
}
