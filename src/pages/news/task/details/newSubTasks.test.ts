/*
 * Drives `useNewSubTasks` against a scripted plan server and checks both what stays in its list
 * and which names were sent, in what order. Each test takes another task id, so its unsent entries
 * have a key of their own. The script gives one outcome per call, used up from the front.
 */
import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import '@/store/modules/plan/actions'
import { saveTask } from '@/store/modules/plan/tasks/cache'
import { planServer, Refused } from '@/store/modules/plan/testServer'
import { useNewSubTasks } from './newSubTasks'

function network(onLine: boolean) {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(onLine)
  // The mocked getter answers whoever asks for the state, and the event wakes those who wait for
  // it; the flush lets them go on.
  window.dispatchEvent(new Event(onLine ? 'online' : 'offline'))
  return flushPromises()
}
beforeEach(() => {
  setActivePinia(createPinia())
  return network(true)
})

/** The server writes a sub-task down, and its answer may get lost. */
function site(outcomes: ('answers' | 'takes it, and is not heard' | 'hears nothing' | 'refuses')[]) {
  let id = 100
  const records: object[] = []
  const calls = planServer({
    'plan/task/addsub'({ name, taskId: parentId }) {
      const outcome = outcomes.shift()
      if (outcome === 'refuses') return new Refused(500, '登录已过期')
      const task = { id: id++, name, parentId, planId: 0 }
      if (outcome !== 'hears nothing') records.push(task)
      // The record is already pushed here, so "takes it, and is not heard" fails for the caller
      // while the next list contains the task.
      if (outcome !== 'answers') throw new TypeError('Failed to fetch')
      return task
    },
    'plan/task/list': () => ({ records, deleted_id: [], current: 1, pages: 1 }),
  })
  saveTask({ id: 1, planId: 0 })
  return () => calls.filter(([call]) => call.endsWith('addsub')).map(([, { name }]) => name)
}

test('new sub-tasks wait for the network, and then go one after the other', async () => {
  const sent = site(['answers', 'answers'])
  const fresh = useNewSubTasks(1)
  await network(false)
  fresh.add('弹线')
  fresh.add('支模')
  await flushPromises()
  // Both adds share one sending loop, which is still waiting for the network.
  expect([sent(), fresh.list.length]).toEqual([[], 2])
  await network(true)
  await vi.waitFor(() => expect(fresh.list).toEqual([]))
  expect(sent()).toEqual(['弹线', '支模'])
})

test('one that got no answer is sent again by the person alone, unless it has arrived', async () => {
  const sent = site(['takes it, and is not heard', 'hears nothing', 'answers'])
  const fresh = useNewSubTasks(2)
  fresh.add('弹线')
  fresh.add('支模')
  // "弹线" leaves without an answer of its own: it was sent with `after` 0, and the reloaded list
  // has its name under id 100.
  await vi.waitFor(() =>
    expect(fresh.list).toMatchObject([{ name: '支模', trouble: '没有收到答复，可能已经添加' }]),
  )
  expect(sent()).toEqual(['弹线', '支模'])
  fresh.again(fresh.list[0]!)
  await vi.waitFor(() => expect(fresh.list).toEqual([]))
  expect(sent()).toEqual(['弹线', '支模', '支模'])
})

test('one that was refused is tried again when its page opens anew', async () => {
  const sent = site(['refuses', 'answers'])
  const fresh = useNewSubTasks(3)
  fresh.add('弹线')
  await vi.waitFor(() => expect(fresh.list).toMatchObject([{ trouble: '登录已过期' }]))
  expect(sent()).toEqual(['弹线'])
  // Opening anew clears the trouble of what has no `after`, and a refusal removes that mark.
  const again = useNewSubTasks(3)
  await vi.waitFor(() => expect(again.list).toEqual([]))
  expect(sent()).toEqual(['弹线', '弹线'])
})
