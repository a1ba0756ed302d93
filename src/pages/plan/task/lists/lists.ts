import type { PlanParameter, TaskRecord } from '@/store/modules/plan'
import { isSub, keepOrder, matching, nested, type Entry } from './order'

/** The groups of the table, in their order. */
export const groups = [
  { group: 'my', title: '我的任务', flag: 'showMy' },
  { group: 'help', title: '协助的任务', flag: 'showHelp' },
  { group: 'undone', title: '未完成任务', flag: 'showUndone' },
  { group: 'completed', title: '已完成任务', flag: 'showCompleted' },
] as const
export type Group = (typeof groups)[number]['group']

/** Comes after every end that a task can have. */
const never = '2099-12-31 23:59:59'
const byText = (one: string, other: string) => (one < other ? -1 : one > other ? 1 : 0)

const byEnd = (one: TaskRecord, other: TaskRecord) =>
  byText(one.endTime || never, other.endTime || never) ||
  (one.priorityLevel ?? 0) - (other.priorityLevel ?? 0)
const byCompletion = (one: TaskRecord, other: TaskRecord) =>
  byText(one.completeTime || '', other.completeTime || '')
const inColumn = (one: TaskRecord, other: TaskRecord) =>
  byCompletion(one, other) || (one.sort ?? 0) - (other.sort ?? 0) || one.id - other.id

/** The lists of a plan's board, or for "all_task" that of all plans, as somebody sees them. */
export function boardLists(planId: number | string, userId: number) {
  const isHere = (task: TaskRecord) =>
    !task.archivedTime && (planId === 'all_task' || Number(task.planId) === Number(planId))
  const isMain = (task: TaskRecord) => !isSub(task) && isHere(task)
  const isMine = ({ taskUser }: TaskRecord) => taskUser?.find(({ owner }) => owner)?.userId === userId
  const isHelped = ({ taskUser }: TaskRecord) =>
    !!taskUser?.some((one) => one.userId === userId && one.owner === 0)
  return {
    my: keepOrder('my', (task) => isHere(task) && isMine(task)),
    help: keepOrder('help', (task) => isMain(task) && isHelped(task), byEnd),
    undone: keepOrder('undone', (task) => isMain(task) && !task.completeTime, byEnd),
    completed: keepOrder(
      'completed',
      (task) => isMain(task) && !!task.completeTime,
      (one, other) => byCompletion(other, one),
    ),
    columns: keepOrder('columns', isHere, inColumn),
  }
}

/** How somebody looks at the board. */
export interface Look extends Partial<PlanParameter> {
  words: string
  /** Those that were completed in this run stay among the helped ones. */
  justCompleted: readonly number[]
  /** A plan without tasks doesn't tell apart what is done. */
  hasTasks: boolean
}

const isShown = ({ task }: Entry, { completedTask }: Pick<Look, 'completedTask'>) =>
  !task.completeTime || !!completedTask

/** A group's title, which opens and closes it. */
export interface Heading {
  group: Group
  title: string
  flag: (typeof groups)[number]['flag']
  count: number
  isOpen: boolean
}

/** A task, or a sub-task that stands open below it. */
export type TaskLine = Pick<Entry, 'group' | 'task' | 'level'>

/** Where a sub-task of `parent` is written. */
export interface AddLine {
  group: string
  parent: TaskRecord
  level: number
}

export type Line = Heading | TaskLine | AddLine

/** What stands open below the tasks of the groups. */
export interface Unfolded {
  subTasks: Record<Group, ReadonlySet<number>>
  adding?: { group: string; taskId: number }
}

/** Writes the tasks of a group with what stands open below them. */
function unfold(
  group: Group,
  list: readonly TaskLine[],
  { subTasks, adding }: Unfolded,
  subTasksOf: (taskId: number) => readonly TaskRecord[],
): readonly Line[] {
  // Thousands of lines stay as they are when nothing is open.
  if (!subTasks[group].size && adding?.group !== group) return list
  const lines: Line[] = []
  const write = (line: TaskLine) => {
    lines.push(line)
    const { task, level } = line
    if (subTasks[group].has(task.id))
      for (const sub of subTasksOf(task.id))
        if (!sub.archivedTime) write({ group, task: sub, level: level + 1 })
    if (adding?.group === group && adding.taskId === task.id)
      lines.push({ group, parent: task, level: level + 1 })
  }
  list.forEach(write)
  return lines
}

/** The table of the board, line by line. */
export function tableLines(
  listOf: (group: Group) => readonly Entry[],
  look: Look,
  unfolded: Unfolded,
  subTasksOf: (taskId: number) => readonly TaskRecord[],
): Line[] {
  const parts = groups
    .filter(({ group }) => look.hasTasks || group === 'my' || group === 'help')
    .map(({ group, title, flag }): (Line | readonly Line[])[] => {
      let list = matching(listOf(group), look.words)
      if (group === 'help')
        list = list.filter((entry) => isShown(entry, look) || look.justCompleted.includes(entry.task.id))
      const heading = { group, title, flag, count: list.length, isOpen: !!look[flag] }
      if (!heading.isOpen) return [heading]
      return [heading, unfold(group, group === 'my' ? nested(list) : list, unfolded, subTasksOf)]
    })
  // Of thousands of lines, this makes one list in a tenth of the time that spreading them takes.
  return ([] as Line[]).concat(...parts.flat(1))
}

/** The tasks of each column that the search and the plan's settings leave, in its order. */
export function cardsByColumn(list: readonly Entry[], look: Pick<Look, 'words' | 'completedTask'>) {
  const columns = new Map<number, Entry[]>()
  for (const entry of list) {
    const columnId = entry.task.columnId ?? 0
    const cards = columns.get(columnId)
    if (cards) cards.push(entry)
    else columns.set(columnId, [entry])
  }
  const shown = (cards: readonly Entry[]) =>
    matching(
      nested(cards).filter((entry) => isShown(entry, look)),
      look.words,
    )
  return new Map([...columns].map(([id, cards]) => [id, shown(cards)] as const))
}
