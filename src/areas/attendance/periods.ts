import dayjs from 'dayjs'

/** The periods of the rankings. The last days come before today. */
export const periods = [
  { text: '今日', value: 1, first: 0, last: 0 },
  { text: '昨日', value: 2, first: 1, last: 1 },
  { text: '近7天', value: 3, first: 7, last: 0 },
  { text: '近30天', value: 4, first: 30, last: 0 },
]

/** The first and the last second of some days, as a call takes them. */
export const between = (first: string, last = first) => ({
  startTime: `${first} 00:00:00`,
  endTime: `${last} 23:59:59`,
})

export function timesOf(value: number) {
  const { first, last } = periods.find((period) => period.value === value) ?? { first: 0, last: 0 }
  const [start = '', end] = [first, last].map((days) => dayjs().subtract(days, 'days').format('YYYY-MM-DD'))
  return between(start, end)
}
