import { hasEnded, stepOf } from '@/areas/tasks/task'
import { dateOf } from '@/functions/times'
import type { TaskRecord } from '@/store/modules/plan'

/** What each tab asks for. */
export const tabs = [
  { title: '全部', filter: {} },
  { title: '待处理', filter: { statusName: '待处理' } },
  { title: '进行中', filter: { statusName: '进行中' } },
  { title: '已超期', filter: { taskOverdue: true } },
  { title: '已完成', filter: { statusName: '已完成' } },
] as const

const minute = 60_000
const units: [unit: string, length: number, fewerThan: number][] = [
  ['分钟', minute, 60],
  ['小时', 60 * minute, 24],
  ['天', 24 * 60 * minute, 30],
  ['月', 30 * 24 * 60 * minute, 12],
]

/** How long it is until the end, or how long that is over; nothing from a year on. */
function spanUntil(end: number, now: number): string {
  const left = Math.abs(end - now)
  const [unit, length] = units.find(([, each, most]) => Math.floor(left / each) < most) ?? []
  return length ? `${end > now ? '' : '超时'}${Math.floor(left / length)}${unit}` : ''
}

/** When a task ends and how that stands, in milliseconds. */
export function endLine(task: Pick<TaskRecord, 'endTime' | 'flowItemName' | 'flowItemStatus'>, now: number) {
  const { endTime } = task
  if (!endTime) return '距离结束时间：---'
  const end = dateOf(endTime).getTime()
  const { name } = stepOf(task)
  const state = hasEnded(task)
    ? name
    : name === '进行中'
      ? spanUntil(end, now)
      : end < now
        ? '已超期'
        : '待处理'
  return `结束时间：${endTime} - ${state}`
}
