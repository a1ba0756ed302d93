import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { defineComponent, onBeforeMount, shallowRef } from 'vue'
import { useLatest, type Latest } from './latest'
import { useSubmit } from './submit'

test('the latest choice wins, whichever answer comes last', async () => {
  const device = shallowRef('a')
  const answers: Record<string, (name: string) => void> = {}
  let latest!: Latest<string>
  mount(
    defineComponent(() => {
      const ask = () => new Promise<string>((resolve) => (answers[device.value] = resolve))
      latest = useLatest(ask, device)
      return () => null
    }),
  )
  device.value = 'b'
  await flushPromises()
  answers.b!('塔吊二号')
  await flushPromises()
  answers.a!('塔吊一号')
  await flushPromises()
  expect(latest).toMatchObject({ value: '塔吊二号', loading: false })
})

test('what a page chooses while it opens is asked for once', async () => {
  const device = shallowRef('')
  const ask = vi.fn(() => device.value)
  mount(
    defineComponent(() => {
      useLatest(ask, device)
      onBeforeMount(() => void (device.value = 'a'))
      return () => null
    }),
  )
  await flushPromises()
  device.value = 'b'
  await flushPromises()
  expect(ask.mock.results.map(({ value }) => value)).toEqual(['a', 'b'])
})

test('a failure is told, and a reload keeps the old answer until the new one is there', async () => {
  const replies = [() => ({ code: 200, msg: '', data: 1 }), () => Promise.reject({ msg: 'Return error' })]
  let latest!: Latest<number>
  const page = mount(
    defineComponent(() => {
      latest = useLatest<{ code: number; msg: string; data: number }>(async () => replies.shift()!())
      return () => null
    }),
  )
  await flushPromises()
  expect(latest.value).toBe(1)
  await latest.reload()
  expect(latest).toMatchObject({ value: 1, failure: '服务器的答复有误，请稍后再试', loading: false })
  page.unmount()
})

test('what failed in a dead spot comes once the network is back, and nothing else does', async () => {
  const network = vi.spyOn(navigator, 'onLine', 'get')
  const turn = (on: boolean) => {
    network.mockReturnValue(on)
    window.dispatchEvent(new Event(on ? 'online' : 'offline'))
    return flushPromises()
  }
  const replies = [() => Promise.reject('无法连接到服务器'), () => '塔吊一号']
  let latest!: Latest<string>
  const page = mount(
    defineComponent(() => {
      latest = useLatest<string>(async () => replies.shift()!())
      return () => null
    }),
  )
  await turn(false)
  expect(latest).toMatchObject({ value: undefined, failure: '无法连接到服务器' })
  await turn(true)
  expect(latest).toMatchObject({ value: '塔吊一号', failure: undefined })
  await turn(false)
  await turn(true)
  expect(latest).toMatchObject({ value: '塔吊一号', failure: undefined })
  page.unmount()
  network.mockRestore()
})

test.each([
  ['a server that has nothing to tell', { code: 200, msg: '' }, undefined],
  ['a record that has a code', { code: 'T-7', name: '塔吊' }, { code: 'T-7', name: '塔吊' }],
])('the answer of %s', async (_whose, reply, value) => {
  let latest!: Latest<unknown>
  mount(
    defineComponent(() => {
      latest = useLatest<unknown>(() => reply)
      return () => null
    }),
  )
  await flushPromises()
  expect(latest).toMatchObject({ value, loading: false })
})

test('a submit runs once at a time, and again after a refusal', async () => {
  const ends: ((why?: string) => void)[] = []
  const save = useSubmit(
    () => new Promise<void>((resolve, reject) => ends.push((why) => (why ? reject(why) : resolve()))),
  )
  const first = save.run()
  expect(await save.run()).toBe(false)
  expect(ends).toHaveLength(1)
  ends[0]!('名称已存在')
  expect(await first).toBe(false)

  const second = save.run()
  ends[1]!()
  expect(await second).toBe(true)
  expect(save.busy).toBe(false)
})

test('a failure that comes after the component is gone says nothing', async () => {
  let fail!: (reason: string) => void
  let latest!: Latest<never>
  const page = mount(
    defineComponent(() => {
      latest = useLatest(() => new Promise<never>((_resolve, reject) => (fail = reject)))
      return () => null
    }),
  )
  page.unmount()
  fail('服务器正忙')
  await flushPromises()
  expect(latest.failure).toBeUndefined()
})
