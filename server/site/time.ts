import dayjs from 'dayjs'

const minute = 60_000

/** Some days, hours or minutes ago. */
export const ago = ({ days = 0, hours = 0, minutes = 0 }) =>
  Date.now() - ((days * 24 + hours) * 60 + minutes) * minute

/** The form in which the servers write times. */
export const timeText = (time: number = Date.now()) => dayjs(time).format('YYYY-MM-DD HH:mm:ss')

/** How long ago something was, in the three parts that the community's lists show. */
export function sinceThen(time: number) {
  const minutes = Math.floor((Date.now() - time) / minute)
  return { days: Math.floor(minutes / 1440), hours: Math.floor(minutes / 60) % 24, minutes: minutes % 60 }
}
