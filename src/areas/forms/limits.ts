import dayjs, { type ManipulateType } from 'dayjs'
import { toDate } from '@/utils/qv'
import type { FormField } from '@/utils/api/formConf'

const dateUnits: (ManipulateType | undefined)[] = [, 'year', 'month', 'day']
const timeUnits: (ManipulateType | undefined)[] = [, 'hour', 'minute', 'second']

const withSeconds = (time: string) => (time.split(':').length === 2 ? `${time}:00` : time)

/**
 * The earliest or the latest choice of a date or time: a moment, a time of day, or nothing. `now` is when somebody
 * chooses, `valueOf` reads another field.
 */
function limitOf(
  { __config__: config, format }: FormField,
  end: 'start' | 'end',
  now: number,
  valueOf: (field: string) => unknown,
): number | string {
  const ofTime = config.qvKey === 'timePicker'
  const open = ofTime ? (end === 'start' ? '00:00:00' : '23:59:59') : 0
  if (!config[`${end}TimeRule`]) return open
  const type = config[`${end}TimeType`]
  const value = config[`${end}TimeValue`]
  const source = config[`${end}RelationField`]
  const fixed = type === 1 ? value : type === 2 && source ? valueOf(source) : undefined
  if (type === 1 || type === 2) {
    if (!fixed) return open
    return ofTime ? withSeconds(String(fixed)) : Number(fixed)
  }

  const target = config[`${end}TimeTarget`] ?? 0
  const unit = (ofTime ? timeUnits : dateUnits)[target]
  if (type !== 3 && !unit) return open
  const moment = type === 3 ? dayjs(now) : dayjs(now).add(Number(value ?? 0) * (type === 4 ? -1 : 1), unit)
  if (!ofTime) return moment.valueOf()
  // There is no time before midnight or after it: the day ends there.
  if (!moment.isSame(now, 'day')) return moment.isBefore(now) ? '00:00:00' : '23:59:59'
  return toDate(moment.valueOf(), type === 3 && format === 'HH:mm' ? 'HH:mm:00' : 'HH:mm:ss')
}

/** Between which moments, or times of day, a field can be chosen. */
export const limitsOf = (field: FormField, now: number, valueOf: (field: string) => unknown) => ({
  startTime: limitOf(field, 'start', now, valueOf),
  endTime: limitOf(field, 'end', now, valueOf),
})
