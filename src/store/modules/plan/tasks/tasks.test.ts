/*
 * Checks the task lists, the questions about new times, and the caches of tasks, plans and
 * columns. The first two groups call pure functions with hand-made records. The last one works on
 * the shared stores against a fake server, whose record of calls shows what was asked for and how
 * often. Importing the lacks module for its side effect matters there: it subscribes to what the
 * cache reports missing and turns that into requests.
 */
import { describe, expect, test } from 'vitest'
import { saveDialog } from '../dialogs/cache'
import { forgetPlan, savePlan } from '../plans/cache'
import { getColumns } from '../plans/load'
import { togglePlanParameter } from '../plans/parameters'
import { columns, dialogs, planParameters, plans, state, tasks } from '../state'
import { planServer } from '../testServer'
import { forgetTask, saveTask } from './cache'
import { timeConflict } from './conflicts'
import './lacks'
import { assistedOf, dashboardOf, nestTasks } from './lists'
import { getTaskOne } from './load'
import type { TaskRecord } from './types'

/**
 * A timer fires after the promise callbacks already queued, so requests set off in the background
 * get a chance to finish before the checks.
 */
const settled = () => new Promise((done) => setTimeout(done))

describe('the lists', () => {
  const now = '2026-03-01 12:00:00'
  // Tasks 1 to 3 should show on the dashboard. Task 4 was completed but not in this run, 5 begins
  // tomorrow, 6 is archived and 7 is only assisted.
  const own: TaskRecord[] = [
    { id: 1, owner: 1, endTime: '2026-03-01 18:00:00', flowItemStatus: 'start' },
    { id: 2, owner: 1, endTime: '2026-03-01 11:00:00', flowItemStatus: 'progress' },
    {
      id: 3,
      owner: 1,
      completeTime: now,
      endTime: '2026-02-01 11:00:00',
      flowItemStatus: 'end',
      flowItemName: '已完成',
    },
    { id: 4, owner: 1, completeTime: now },
    { id: 5, owner: 1, startTime: '2026-03-02 00:00:00' },
    { id: 6, owner: 1, archivedTime: now },
    { id: 7, owner: 0, assist: 1 },
  ]

  test('a task that was just completed stays on the dashboard, but no longer counts', () => {
    const { today, overdue, all, ...counts } = dashboardOf(own, [3], now)
    // Task 2 ended at 11:00 today, an hour before now, so it is in both the first and the second
    // list; 3 is overdue since February.
    expect([today, overdue, all].map((list) => list.map(({ id }) => id))).toEqual([
      [1, 2],
      [2, 3],
      [1, 2, 3],
    ])
    // The first three numbers count open tasks only, here 1 and 2. Those by state also include the
    // just completed 3, hence a completed_count of 1.
    expect(counts).toEqual({
      today_count: 2,
      overdue_count: 1,
      all_count: 2,
      pending_count: 1,
      progress_count: 1,
      completed_count: 1,
      incomplete_count: 0,
    })
    expect(assistedOf(own, []).map(({ id }) => id)).toEqual([7])
  })

  test('sub-tasks go below their main task, or stand for it when it is not in the list', () => {
    const main = { id: 9, name: '浇筑', planId: 4 }
    const rows = nestTasks(
      [{ id: 1 }, { id: 2, parentId: 1 }, { id: 3, parentId: 9, name: '养护' }, { id: 4, parentId: 8 }],
      (id) => (id === 9 ? main : undefined),
    )
    // Task 2 moves below 1. Task 3 takes planId 4 from its main task 9 but keeps its own id and
    // name. The main task 8 is unknown, so 4 stands with its own fields.
    expect(rows).toMatchObject([
      { id: 1, subTop: false, subMy: [{ id: 2 }] },
      { id: 3, name: '养护', planId: 4, subTop: true, subMy: [] },
      { id: 4, subTop: true, subMy: [] },
    ])
  })
})

describe('new times', () => {
  // Task 3 has the same times as its main task 1, so it never causes a question; only 钢筋, from the
  // 4th to the 6th, can. Task 4 has no times, which gives its sub-task 5 a question of its own.
  const known: TaskRecord[] = [
    { id: 1, startTime: '2026-03-02 08:00:00', endTime: '2026-03-10 18:00:00' },
    { id: 2, parentId: 1, name: '钢筋', startTime: '2026-03-04 08:00:00', endTime: '2026-03-06 18:00:00' },
    { id: 3, parentId: 1, startTime: '2026-03-02 08:00:00', endTime: '2026-03-10 18:00:00' },
    { id: 4 },
    { id: 5, parentId: 4 },
  ]
  // The times come without seconds and the known ones with them, so the first row also checks that
  // equal times cause no question.
  test.each([
    [2, ['2026-03-02 08:00', '2026-03-10 18:00'], undefined],
    [
      2,
      ['2026-03-01 08:00', '2026-03-10 18:00'],
      '更新子任务：新设置的子任务开始时间在主任务时间之外，修改后将同步修改主任务',
    ],
    [
      2,
      ['2026-03-02 08:00', '2026-03-11 18:00'],
      '更新子任务：新设置的子任务结束时间在主任务时间之外，修改后将同步修改主任务',
    ],
    [
      5,
      ['2026-03-02 08:00', '2026-03-11 18:00'],
      '更新子任务：主任务没有设置时间，设置子任务将同步设置主任务',
    ],
    [
      1,
      ['2026-03-05 08:00', '2026-03-10 18:00'],
      '更新主任务：新设置的开始时间在子任务（钢筋）时间之内，修改后将同步修改子任务',
    ],
    [
      1,
      ['2026-03-01 08:00', '2026-03-05 18:00'],
      '更新主任务：新设置的结束时间在子任务（钢筋）时间之内，修改后将同步修改子任务',
    ],
    [1, [false], '更新主任务：子任务（钢筋）已设置时间，清除主任务时间后将同步清除子任务的时间'],
    [4, [false], '更新主任务：你确定要取消任务时间吗？'],
    [99, [false], '温馨提示：你确定要取消任务时间吗？'],
    [99, ['2026-03-01 08:00', '2026-03-05 18:00'], undefined],
  ])('of task %i, %j, ask: %s', (taskId, times, question) => {
    const conflict = timeConflict({ taskId, times: times as [string, string] }, known)
    // Without a conflict the expression stays undefined, which is what the rows without a question
    // expect.
    expect(conflict && `${conflict.title}：${conflict.content}`).toBe(question)
  })
})

describe('the cache', () => {
  test('a task keeps its step apart, takes its sub-tasks to the archive and back, and names its group', () => {
    planServer()
    saveDialog({
      id: 3,
      type: 'group',
      groupType: 'task',
      name: '旧',
      groupInfo: { id: 1, completeTime: null },
    })
    // The sub-task comes before its main task on purpose: missing main tasks are looked for only
    // after the whole batch is stored.
    saveTask([
      { id: 2, parentId: 1 },
      { id: 1, dialogId: 3 },
    ])
    saveTask({
      id: 1,
      name: '新',
      flowItemName: 'progress|进行中',
      archivedTime: 'then',
      completeTime: 'now',
    })
    expect(tasks.get(1)).toMatchObject({ flowItemStatus: 'progress', flowItemName: '进行中' })
    expect(tasks.get(2)?.archivedTime).toBe('then')
    expect(dialogs.get(3)).toMatchObject({ name: '新', groupInfo: { id: 1, completeTime: 'now' } })
    // Null takes the sub-tasks out of the archive too; a change without archivedTime would leave
    // them alone.
    saveTask({ id: 1, archivedTime: null })
    expect(tasks.get(2)?.archivedTime).toBe(null)
  })

  test('a missing main task is fetched once, a forgotten one takes its sub-tasks and refreshes its plan', async () => {
    const calls = planServer({
      'plan/task/one': ({ taskId }) => ({ id: taskId, planId: 4 }),
      'plan/one': ({ planId }) => ({ id: planId }),
    })
    // Both sub-tasks report main task 1 as missing, and the test asks for it as well; a single
    // request must serve all three.
    saveTask([
      { id: 2, parentId: 1, planId: 4 },
      { id: 3, parentId: 1, planId: 4 },
    ])
    await getTaskOne(1)
    state.taskId = 1
    forgetTask(1)
    await settled()
    expect([tasks.list.value, state.taskId]).toEqual([[], 0])
    // Tasks 2 and 3 both belong to plan 4, yet it is refreshed once. Their main task isn't asked
    // for again, as it was forgotten along with them.
    expect(calls).toEqual([
      ['plan/task/one', { taskId: 1 }],
      ['plan/one', { planId: 4 }],
    ])
  })

  test('a forgotten plan goes with columns and tasks, and nothing asks for it again', async () => {
    const calls = planServer()
    savePlan([{ id: 4, planColumn: [{ id: 1, planId: 4 }] }, { id: 5 }])
    saveTask([
      { id: 2, planId: 4 },
      { id: 3, planId: 5 },
    ])
    expect(plans.get(4)).not.toHaveProperty('planColumn')
    forgetPlan(4)
    await settled()
    // Only what belongs to plan 4 goes: its column 1 and task 2. Plan 5 and its task 3 stay.
    expect([plans, columns, tasks].map((all) => all.list.value.map(({ id }) => id))).toEqual([[5], [], [3]])
    expect(calls).toEqual([])
  })

  test('a plan with one column opens as a table, unless its view was chosen', async () => {
    planServer({ 'plan/column/list': ({ planId }) => [{ id: planId, planId }] })
    await getColumns(4)
    expect(planParameters.get(4)).toMatchObject({ menuInit: true, menuType: 'table', showCompleted: false })
    // An object sets the values it holds, while a bare name flips a switch: showCompleted goes
    // from false to true. Loading the columns again must leave both as chosen.
    togglePlanParameter({ planId: 4, key: { menuType: 'column' } })
    togglePlanParameter({ planId: 4, key: 'showCompleted' })
    await getColumns(4)
    expect(planParameters.get(4)).toMatchObject({ menuType: 'column', showCompleted: true })
  })
})
