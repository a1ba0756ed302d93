import { expect, test } from 'vitest'
import type { TaskRecord } from '@/store/modules/plan'
import { boardLists, cardsByColumn, tableLines, type Group, type Look, type Unfolded } from './lists'
import { keepOrder } from './order'

const me = 7
const users = (owner: number, helper = 0) => [
  { userId: owner, owner: 1 },
  { userId: helper, owner: 0 },
]
const task = (id: number, more: Partial<TaskRecord> = {}): TaskRecord => ({
  id,
  planId: 1,
  columnId: 1,
  name: `任务${id}`,
  taskUser: users(8),
  ...more,
})

const look: Look = {
  ...{ showMy: true, showHelp: true, showUndone: true, showCompleted: true },
  ...{ words: '', justCompleted: [], hasTasks: true },
}
const closed = (): Unfolded => ({
  subTasks: { my: new Set(), help: new Set(), undone: new Set(), completed: new Set() },
})

/** The ids below each title, and what it counts. */
function shown(tasks: TaskRecord[], change: Partial<Look> = {}, unfolded = closed()) {
  const lists = boardLists(1, me)
  const subTasksOf = (id: number) => tasks.filter(({ parentId }) => parentId === id)
  const lines = tableLines(
    (group: Group) => lists[group](tasks),
    { ...look, ...change },
    unfolded,
    subTasksOf,
  )
  const ids: Record<string, (number | string)[]> = {}
  for (const line of lines) {
    if ('count' in line) ids[line.group] = [`(${line.count})`]
    else ids[line.group]?.push('task' in line ? line.task.id : `+${line.parent.id}`)
  }
  return ids
}

test('a kept list is what sorting anew would give, whatever comes, goes and changes', () => {
  let seed = 7
  const luck = (below: number) => (seed = (seed * 48_271) % 2_147_483_647) % below
  const belongs = ({ priorityLevel = 0 }: TaskRecord) => priorityLevel < 7
  const compare = (one: TaskRecord, other: TaskRecord) =>
    (one.priorityLevel ?? 0) - (other.priorityLevel ?? 0)
  const follow = keepOrder('', belongs, compare)
  const tasks = new Map<number, TaskRecord>()
  let nextId = 1
  for (let round = 0; round < 300; round++) {
    const add = () => tasks.set(nextId, task(nextId++, { priorityLevel: luck(9) }))
    if (round % 50 === 0) for (let at = 0; at < 80; at++) add()
    add()
    for (const id of [luck(nextId), luck(nextId)])
      if (tasks.has(id)) tasks.set(id, task(id, { priorityLevel: luck(9) }))
    tasks.delete(luck(nextId))
    const all = [...tasks.values()]
    expect(follow(all).map((entry) => entry.task)).toEqual(all.filter(belongs).sort(compare))
  }
})

const done = '2026-05-01 18:00:00'
const everything = [
  task(1, { taskUser: users(me) }),
  task(2, { parentId: 1, taskUser: users(me) }),
  task(3, { parentId: 9, taskUser: users(me), completeTime: done }),
  task(4, { endTime: '2026-05-09 18:00:00', priorityLevel: 2, taskUser: users(8, me) }),
  task(5, { endTime: '2026-05-09 18:00:00', priorityLevel: 1, taskUser: users(8, me) }),
  task(6, { completeTime: done, taskUser: users(8, me) }),
  task(7, { completeTime: '2026-05-02 18:00:00', name: 'Tower B', desc: '<b>塔吊</b>' }),
  task(8, { planId: 2, taskUser: users(me) }),
  task(10, { archivedTime: done }),
]

test.each<[string, Partial<Look>, Record<string, unknown[]>]>([
  [
    'all groups',
    {},
    { my: ['(3)', 1, 3], help: ['(2)', 5, 4], undone: ['(3)', 5, 4, 1], completed: ['(2)', 7, 6] },
  ],
  [
    'what was just completed stays among the helped ones',
    { justCompleted: [6], showCompleted: false },
    { my: ['(3)', 1, 3], help: ['(3)', 5, 4, 6], undone: ['(3)', 5, 4, 1], completed: ['(2)'] },
  ],
  ['a plan without tasks', { hasTasks: false }, { my: ['(3)', 1, 3], help: ['(2)', 5, 4] }],
  ['a name', { words: 'tower' }, { my: ['(0)'], help: ['(0)'], undone: ['(0)'], completed: ['(1)', 7] }],
  [
    'a description',
    { words: '塔吊' },
    { my: ['(0)'], help: ['(0)'], undone: ['(0)'], completed: ['(1)', 7] },
  ],
  ['the marks of one', { words: '<b>' }, { my: ['(0)'], help: ['(0)'], undone: ['(0)'], completed: ['(0)'] }],
])('the table shows %s', (_about, change, expected) => {
  expect(shown(everything, change)).toEqual(expected)
})

test('sub-tasks and the line for a new one open below their task in one group alone', () => {
  const unfolded = closed()
  unfolded.subTasks.undone = new Set([1])
  unfolded.adding = { group: 'undone', taskId: 2 }
  expect(shown(everything, { showHelp: false, showCompleted: false }, unfolded)).toMatchObject({
    my: ['(3)', 1, 3],
    undone: ['(3)', 5, 4, 1, 2, '+2'],
  })
})

test('a column has its open tasks in their order, and completed ones behind them when they are wanted', () => {
  const list = boardLists(1, me).columns([
    task(1, { sort: 2 }),
    task(2, { sort: 1, completeTime: '2026-05-02 18:00:00' }),
    task(3, { sort: 1, completeTime: done }),
    task(4, { sort: 1 }),
    task(5, { parentId: 4 }),
    task(6, { parentId: 4, columnId: 2 }),
    task(7, { parentId: 2 }),
  ])
  const cards = (completedTask: boolean) =>
    [...cardsByColumn(list, { words: '', completedTask })].map(([id, all]) => [
      id,
      all.map((one) => one.task.id),
    ])
  expect(cards(false)).toEqual([
    [1, [4, 1]],
    [2, [6]],
  ])
  expect(cards(true)).toContainEqual([1, [4, 1, 3, 2]])
})
