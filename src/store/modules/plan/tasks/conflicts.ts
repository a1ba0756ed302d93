/*
 * Works out whether new times for a task would reach beyond its main task or cut into its
 * sub-tasks, and words that as a question. Nothing is changed here: the caller gets a title and
 * content to show, or undefined when there is nothing to ask. Times are brought to one text form
 * before they are compared for order, so plain string comparison is enough.
 */
import { formatDate } from '@/functions/times'
import { sameId } from '../records'
import type { TaskChange, TaskRecord } from './types'

export interface Conflict {
  title: string
  content: string
}

const beyond = '时间之外，修改后将同步修改主任务'
const within = '时间之内，修改后将同步修改子任务'

/** Times come with or without their seconds. */
const full = (time: string | Date | undefined | null) => {
  const text = time instanceof Date ? formatDate(undefined, time) : (time ?? '')
  // A text like 2026-03-10 18:00 has 16 characters and gets :00 added; without that it would sort
  // before an equal 2026-03-10 18:00:00.
  return text.length === 16 ? `${text}:00` : text
}

function withMainTask(main: TaskRecord | undefined, start: string, end: string) {
  if (!main) return undefined
  if (!main.endTime) return '主任务没有设置时间，设置子任务将同步设置主任务'
  if (start < full(main.startTime)) return `新设置的子任务开始时间在主任务${beyond}`
  return end > full(main.endTime) ? `新设置的子任务结束时间在主任务${beyond}` : undefined
}

function withSubTask(sub: TaskRecord, start: string | false, end: string) {
  const name = `子任务（${sub.name ?? ''}）`
  if (start === false) return `${name}已设置时间，清除主任务时间后将同步清除子任务的时间`
  if (start > full(sub.startTime)) return `新设置的开始时间在${name}${within}`
  return end < full(sub.endTime) ? `新设置的结束时间在${name}${within}` : undefined
}

/** What a change of a task's times does to its main task or sub-tasks, as a question; none when it does nothing. */
export function timeConflict(
  { taskId, times }: TaskChange,
  known: readonly TaskRecord[],
): Conflict | undefined {
  if (!times) return undefined
  const start = times[0] === false ? false : full(times[0])
  const end = times[1] ? full(times[1]) : ''
  const ask = (title: string, content?: string) => (content ? { title, content } : undefined)
  const clearing = start === false ? '你确定要取消任务时间吗？' : undefined
  const task = known.find(({ id }) => sameId(id, taskId))
  if (!task) return ask('温馨提示', clearing)

  if (task.parentId) {
    const main = known.find(({ id }) => sameId(id, task.parentId))
    return ask('更新子任务', start === false ? clearing : withMainTask(main, start, end))
  }
  // Sub-tasks without an end, or with exactly the present times of the main task, raise no
  // question.
  const moved = known.filter(
    (sub) =>
      sameId(sub.parentId, taskId) &&
      sub.endTime &&
      !(sub.startTime === task.startTime && sub.endTime === task.endTime),
  )
  const conflicts = moved.map((sub) => withSubTask(sub, start, end))
  // The first sub-task in conflict words the question; the plain one about clearing is the
  // fallback.
  return ask('更新主任务', conflicts.find(Boolean) ?? clearing)
}
