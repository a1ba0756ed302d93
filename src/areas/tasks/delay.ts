import dayjs from 'dayjs'

/** The end of a task some hours or days later; a negative number moves it forward. Days are those of the calendar. */
export const delayed = (end: string, number: number, unit: 'hour' | 'day'): string =>
  dayjs(end).add(Math.floor(number), unit).format('YYYY-MM-DD HH:mm')
