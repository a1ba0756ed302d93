import { sameId } from '../records'
import type { TaskRecord, TaskRow } from './types'

/** What a row of a sub-task keeps of its own when it stands for its main task. */
const ownFields = [
  'id',
  'parentId',
  'name',
  'startTime',
  'endTime',
  'completeTime',
  '_time',
  'flowItemId',
  'flowItemName',
  'flowItemStatus',
] as const

/** Puts sub-tasks below their main tasks. One whose main task is not in the list stands alone. */
export function nestTasks(
  list: readonly TaskRecord[],
  known: (id: number | undefined) => TaskRecord | undefined,
): TaskRow[] {
  const listed = new Set(list.map(({ id }) => String(id)))
  const subs = new Map<string, TaskRecord[]>()
  const isSub = ({ parentId = 0 }: TaskRecord) => parentId > 0
  for (const task of list.filter(isSub)) {
    const parent = String(task.parentId)
    subs.set(parent, [...(subs.get(parent) ?? []), task])
  }
  return list
    .filter((task) => !isSub(task) || !listed.has(String(task.parentId)))
    .map((task) => {
      if (!isSub(task)) return { ...task, subTop: false, subMy: subs.get(String(task.id)) ?? [] }
      const own = Object.fromEntries(ownFields.map((field) => [field, task[field]]))
      return { ...(known(task.parentId) ?? task), ...own, id: task.id, subTop: true, subMy: [] }
    })
}

/** The open tasks, and behind them those that were completed in this run, which lists keep showing. */
function openTasks(
  list: readonly TaskRecord[],
  justCompleted: readonly number[],
  counts: (task: TaskRecord) => boolean,
) {
  const present = list.filter((task) => !task.archivedTime && counts(task))
  const open = present.filter(({ completeTime }) => !completeTime)
  const completed = present.filter(
    (task) => task.completeTime && justCompleted.some((id) => sameId(id, task.id)),
  )
  return { open, all: [...open, ...completed] }
}

/** The person's own tasks that have begun, by their end; `now` is a time text. */
export function dashboardOf(list: readonly TaskRecord[], justCompleted: readonly number[], now: string) {
  const day = now.slice(0, 10)
  const { open, all } = openTasks(
    list,
    justCompleted,
    ({ owner, startTime }) => owner === 1 && (!startTime || startTime <= now),
  )
  const today = ({ endTime }: TaskRecord) => endTime?.slice(0, 10) === day
  const overdue = ({ endTime }: TaskRecord) => Boolean(endTime && endTime <= now)
  const inState = (status: string, name?: string) =>
    all.filter((task) => task.flowItemStatus === status && (!name || task.flowItemName === name)).length
  return {
    today: all.filter(today),
    overdue: all.filter(overdue),
    all,
    today_count: open.filter(today).length,
    overdue_count: open.filter(overdue).length,
    all_count: open.length,
    pending_count: inState('start'),
    progress_count: inState('progress'),
    completed_count: inState('end', '已完成'),
    incomplete_count: inState('end', '已取消'),
  }
}

/** The open tasks that the person helps with. */
export const assistedOf = (list: readonly TaskRecord[], justCompleted: readonly number[]) =>
  openTasks(list, justCompleted, ({ assist, owner }) => Boolean(assist) && owner === 0).all
