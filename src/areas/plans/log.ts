import type { PlanLogRecord } from '@/utils/api/plans'

/** What one person did on a day. */
export interface LogGroup {
  userId: number
  entries: PlanLogRecord[]
}

export interface LogDay {
  key: string
  ymd: string
  groups: LogGroup[]
}

/** What was done, by day and within it by person, each in the order of their first entry. */
export function groupLog(entries: readonly PlanLogRecord[]): LogDay[] {
  const days = new Map<string, LogDay>()
  for (const entry of entries) {
    const { ymd, week } = entry.time
    const key = `${ymd} ${week}`
    const day = days.get(key) ?? { key, ymd, groups: [] }
    days.set(key, day)
    const group = day.groups.find(({ userId }) => String(userId) === String(entry.userId))
    if (group) group.entries.push(entry)
    else day.groups.push({ userId: entry.userId, entries: [entry] })
  }
  return [...days.values()]
}

const shown = (value: string | number | null | undefined) => String(value ?? '') || '-'

/** The values that an entry tells: the old one and the new one, or only the new one. */
export function changeOf({ record }: PlanLogRecord): string[] {
  const { change } = record ?? {}
  if (!Array.isArray(change)) return []
  const [before, after] = change as (string | number | null | undefined)[]
  const isNew = String(before ?? '') === '' || before === after
  return isNew ? [shown(after)] : [shown(before), shown(after)]
}

/** Whom an entry concerns: people by their ids, others by their names. */
export const concernedBy = ({ record }: PlanLogRecord): (string | number)[] => {
  const ids = record?.userId ?? []
  return Array.isArray(ids) ? [...(ids as (string | number)[])] : [ids as string | number]
}
export const isPerson = (id: string | number) => /^\d+$/.test(String(id))
