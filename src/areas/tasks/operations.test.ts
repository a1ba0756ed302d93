/*
 * Plays changes to a task against a stubbed server while a colleague changes the same task. The
 * store is real and starts afresh in each test, so what it holds or sends at the end shows whether
 * somebody else's change survived.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { usePlanStore } from '@/store/modules/plan'
import { held, Refused, planServer } from '@/store/modules/plan/testServer'
import { forgetTask, saveTask } from '@/store/modules/plan/tasks/cache'
import { toStep } from './operations'
import { changeTimes } from './times'

/**
 * `vi.mock` is moved above the imports, so what its factory uses has to be hoisted as well.
 */
const chosen = vi.hoisted(() => vi.fn())
vi.mock('@/platform/overlay', () => ({ openOverlay: () => ({ result: chosen() }) }))

const next = { id: 2, name: '进行中', status: 'progress' as const, turns: [] }

test.each([
  ['stands as before', () => {}, [{ id: 5, flowItemId: 1 }]],
  ['stays gone when a colleague has deleted it', () => forgetTask(5), []],
  ['stands where it was put since', () => saveTask({ id: 5, flowItemId: 3 }), [{ id: 5, flowItemId: 3 }]],
])('a task whose new step is refused %s', async (_case, meanwhile, left) => {
  setActivePinia(createPinia())
  // `meanwhile` runs while the server answers: after the new step was shown in the store and
  // before the refusal arrives.
  planServer({
    'plan/task/edit': () => (meanwhile(), new Refused(500, '任务不存在')),
    'plan/task/flow': () => (meanwhile(), new Refused(500, '任务不存在')),
  })
  saveTask({ id: 5, flowItemId: 1 })
  await toStep({ id: 5, flowItemId: 1 }, next)
  // The old step 1 comes back only if the store still has step 2. A deleted task has no step and
  // one put elsewhere has 3, so both are left alone.
  expect(usePlanStore().cacheTasks).toMatchObject(left)
})

test('a late answer to one change takes nothing back of the next', async () => {
  setActivePinia(createPinia())
  // This answer is held back and carries the old remark, as if the server had made it before the
  // second change.
  const first = held({ id: 5, name: '支模', remark: '旧' })
  planServer({
    'plan/task/edit': ({ name }) => (name ? first.answer : { id: 5, name: '支模', remark: '新' }),
    'plan/task/one': () => ({ id: 5, name: '支模', remark: '新' }),
  })
  const plan = usePlanStore()
  // Not awaited on purpose: the second change has to finish while this one is still open.
  const named = plan.taskEdit({ taskId: 5, name: '支模' })
  await plan.taskEdit({ taskId: 5, content: '新' })
  first.release()
  await named
  await vi.waitFor(() => expect(plan.taskById(5)).toMatchObject({ name: '支模', remark: '新' }))
})

test.each([
  [
    'only its end',
    ['2026-05-01 08:00', '2026-05-09 18:00'],
    [['2026-05-03 08:00', '2026-05-09 18:00', null]],
  ],
  ['an end before the new start', ['2026-05-01 08:00', '2026-05-02 18:00'], []],
])('whoever gives a task %s takes back no start of a colleague', async (_what, times, sent) => {
  setActivePinia(createPinia())
  const task = { id: 5, startTime: '2026-05-01 08:00:00', endTime: '2026-05-05 18:00:00' }
  // The server already has a start on 3 May, while the task at hand still says 1 May.
  const calls = planServer({
    'plan/task/one': () => ({ ...task, startTime: '2026-05-03 08:00:00' }),
    'plan/task/edit': () => task,
  })
  chosen.mockResolvedValue(times)
  await changeTimes(task, null)
  // The untouched start of 1 May is sent as 3 May. An end on 2 May would lie before that start, so
  // no edit is sent at all.
  expect(calls.filter(([call]) => call === 'plan/task/edit').map(([, { times }]) => times)).toEqual(sent)
})
