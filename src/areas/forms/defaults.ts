import type { PlanUserInfo } from '@/store/modules/plan/users/types'
import type { FormField } from '@/utils/api/formConf'
import { handelFormat, toDate } from '@/utils/qv'

/** What the plan server tells of the person, as far as forms fill it in. */
export type Profile = Partial<PlanUserInfo>

/** What a control shows that nobody has touched, where that is a value: the record has to say the same. */
export const untouched = ({ __config__: { qvKey }, min = 0 }: FormField) =>
  qvKey === 'switch' ? 0 : qvKey === 'slider' ? min : undefined

/** The current moment as far as a format shows it, in milliseconds. */
function momentIn(format: string | undefined, now: number): number {
  const pattern = handelFormat(format) ?? 'yyyy-MM-dd HH:mm:ss'
  const [year, month = 1, day = 1, hour = 0, minute = 0, second = 0] = toDate(now, pattern)
    .split(/[-: ]/)
    .map(Number) as [number]
  return new Date(year, month - 1, day, hour, minute, second).getTime()
}

/** What a field with `defaultCurrent` begins with; nothing where the person has none of it. */
export function currentOf(
  { __config__: { qvKey }, format, multiple }: FormField,
  me: Profile,
  now: number,
): unknown {
  const one = (value?: unknown) => (value ? (multiple ? [value] : value) : undefined)
  const some = (list: readonly unknown[] = []) => (list.length ? (multiple ? [...list] : list[0]) : undefined)
  switch (qvKey) {
    case 'datePicker':
      return momentIn(format, now)
    case 'timePicker':
      return toDate(now, format)
    case 'organizeSelect':
      return me.organizeIdList?.length ? one([...me.organizeIdList]) : undefined
    case 'depSelect':
      return one(me.departmentId)
    case 'posSelect':
      return some(me.positionIds?.map(({ id }) => id))
    case 'roleSelect':
      return some(me.roleIds)
    case 'groupSelect':
      return some(me.groupIds)
    case 'userSelect':
      return one(me.userId && String(me.userId))
    case 'usersSelect':
      return one(me.userId && `${me.userId}--user`)
    case 'sign':
      return me.signImg || undefined
  }
}
