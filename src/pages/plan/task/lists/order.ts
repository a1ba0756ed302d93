import { plainText } from '@/areas/tasks/task'
import type { TaskRecord } from '@/store/modules/plan'

/** A task in a list, with what a search looks through. It is also its line in the table. */
export interface Entry {
  /** The list, as its owner names it. */
  group: string
  task: TaskRecord
  /** How deep it stands below a main task: not at all. */
  level: number
  text: string
  /** Tasks that are equal otherwise stand as they came. */
  place: number
}

type Compare = (one: TaskRecord, other: TaskRecord) => number
type InOrder = (one: Entry, other: Entry) => number

/** Where an entry stands in a list, or would stand. */
function placeIn(list: readonly Entry[], entry: Entry, inOrder: InOrder): number {
  let [from, to] = [0, list.length]
  while (from < to) {
    const middle = (from + to) >> 1
    if (inOrder(list[middle]!, entry) < 0) from = middle + 1
    else to = middle
  }
  return from
}

/** More changes than these are cheaper to sort anew. */
const few = 50

/** The list after some entries have left it and others have come. */
function moved(list: readonly Entry[], gone: readonly Entry[], come: readonly Entry[], inOrder: InOrder) {
  if (gone.length + come.length > few) {
    const left = new Set(gone)
    return [...list.filter((entry) => !left.has(entry)), ...come].sort(inOrder)
  }
  const next = list.slice()
  for (const entry of gone) {
    const at = placeIn(next, entry, inOrder)
    next.splice(next[at] === entry ? at : next.indexOf(entry), 1)
  }
  for (const entry of come) next.splice(placeIn(next, entry, inOrder), 0, entry)
  return next
}

/**
 * Keeps those tasks that belong to a list in its order; equal ones stand as they came. Call what it gives with all
 * tasks after each change: among thousands, only those that changed are looked at and moved.
 */
export function keepOrder(group: string, belongs: (task: TaskRecord) => boolean, compare: Compare = () => 0) {
  const inOrder: InOrder = (one, other) => compare(one.task, other.task) || one.place - other.place
  const entries = new Map<number, Entry>()
  /** The order in which the tasks came, by their ids. */
  const places = new Map<number, number>()
  let known: readonly TaskRecord[] = []
  let list: readonly Entry[] = []
  let count = 0

  return function follow(tasks: readonly TaskRecord[]): readonly Entry[] {
    const gone: Entry[] = []
    const come: Entry[] = []
    const enter = (task: TaskRecord) => {
      const place = places.get(task.id) ?? count++
      places.set(task.id, place)
      if (!belongs(task)) return
      const text = `${task.name ?? ''} ${plainText(task.desc)}`.toLowerCase()
      const entry = { group, task, level: 0, text, place }
      entries.set(task.id, entry)
      come.push(entry)
    }
    // A changed record takes the place of the old one, and new ones come last.
    let at = 0
    for (const task of known) {
      const next = tasks[at]
      if (next === task) {
        at++
        continue
      }
      const entry = entries.get(task.id)
      if (entry) gone.push(entry)
      entries.delete(task.id)
      if (next?.id === task.id) {
        enter(next)
        at++
      } else places.delete(task.id)
    }
    for (const task of tasks.slice(at)) enter(task)
    known = tasks
    if (gone.length || come.length) list = moved(list, gone, come, inOrder)
    return list
  }
}

/** What the last search in a list has found: a longer word is among that. */
const searches = new WeakMap<readonly Entry[], { part: string; found: readonly Entry[] }>()

/** The entries that hold the words in their name or description, or bear the number. */
export function matching(list: readonly Entry[], words: string): readonly Entry[] {
  if (!words) return list
  const part = words.toLowerCase()
  const id = Number(words)
  if (!Number.isNaN(id)) return list.filter(({ task, text }) => task.id === id || text.includes(part))
  const last = searches.get(list)
  const found = (last && part.includes(last.part) ? last.found : list).filter(({ text }) =>
    text.includes(part),
  )
  searches.set(list, { part, found })
  return found
}

export const isSub = ({ parentId = 0 }: TaskRecord) => parentId > 0

/** Leaves out the sub-tasks whose main task is in the list, too. Others stand for themselves. */
export function nested(list: readonly Entry[]): readonly Entry[] {
  const parents = new Set<number>()
  for (const { task } of list) if (isSub(task)) parents.add(task.parentId!)
  if (!parents.size) return list
  const present = new Set<number>()
  for (const { task } of list) if (parents.has(task.id)) present.add(task.id)
  return list.filter(({ task }) => !isSub(task) || !present.has(task.parentId!))
}
