import { momentOf, readMoment, writeMoment } from '@/components/form/TimeBox/wheels'
import type { FormField } from '@/utils/api/formConf'

const dates = ['YYYY', 'YYYY-MM', 'YYYY-MM-DD', 'YYYY-MM-DD HH:mm', 'YYYY-MM-DD HH:mm:ss']
const times = ['HH:mm', 'HH:mm:ss']

const isTime = ({ __config__: { qvKey } }: FormField) => qvKey === 'timePicker'

/** The wheels that a field has. Its format may be written in small letters; an unknown one shows all. */
export function formatOf(field: FormField): string {
  const name = (field.format ?? '').replaceAll('y', 'Y').replaceAll('d', 'D')
  const all = isTime(field) ? times : dates
  return all.find((format) => format === name) ?? all.at(-1)!
}

/** A date is kept as its first millisecond, and a time as a text. */
export function shownMoment(value: unknown, field: FormField): string {
  const format = formatOf(field)
  if (value === null || value === undefined || value === '' || value === 0) return ''
  if (isTime(field)) return String(value).split(':').slice(0, format.split(':').length).join(':')
  const date = new Date(
    typeof value === 'string' && /^-?\d+$/.test(value) ? Number(value) : (value as number),
  )
  return Number.isNaN(date.getTime()) ? String(value) : writeMoment(momentOf(date), format)
}

export function keptMoment(text: string, field: FormField): number | string {
  if (isTime(field) || !text) return text
  const [year = 0, month, day, hour, minute, second] = readMoment(text, formatOf(field), [])
  return new Date(year, (month || 1) - 1, day || 1, hour, minute, second).getTime()
}
