import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { usePlanStore } from '@/store/modules/plan'
import { held, Refused, planServer } from '@/store/modules/plan/testServer'
import { forgetTask, saveTask } from '@/store/modules/plan/tasks/cache'
import { toStep } from './operations'

const next = { id: 2, name: '进行中', status: 'progress' as const, turns: [] }

test.each([
  ['stands as before', () => {}, [{ id: 5, flowItemId: 1 }]],
  ['stays gone when a colleague has deleted it', () => forgetTask(5), []],
  ['stands where it was put since', () => saveTask({ id: 5, flowItemId: 3 }), [{ id: 5, flowItemId: 3 }]],
])('a task whose new step is refused %s', async (_case, meanwhile, left) => {
  setActivePinia(createPinia())
  planServer({
    'plan/task/edit': () => (meanwhile(), new Refused(500, '任务不存在')),
    'plan/task/flow': () => (meanwhile(), new Refused(500, '任务不存在')),
  })
  saveTask({ id: 5, flowItemId: 1 })
  await toStep({ id: 5, flowItemId: 1 }, next)
  expect(usePlanStore().cacheTasks).toMatchObject(left)
})

test('a late answer to one change takes nothing back of the next', async () => {
  setActivePinia(createPinia())
  const first = held({ id: 5, name: '支模', remark: '旧' })
  planServer({
    'plan/task/edit': ({ name }) => (name ? first.answer : { id: 5, name: '支模', remark: '新' }),
    'plan/task/one': () => ({ id: 5, name: '支模', remark: '新' }),
  })
  const plan = usePlanStore()
  const named = plan.taskEdit({ taskId: 5, name: '支模' })
  await plan.taskEdit({ taskId: 5, content: '新' })
  first.release()
  await named
  await vi.waitFor(() => expect(plan.taskById(5)).toMatchObject({ name: '支模', remark: '新' }))
})
