import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { longpress } from './longpress'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function pressable() {
  const [held, tapped] = [vi.fn(), vi.fn()]
  const page = mount(
    {
      template: '<div @click="tapped"><b v-longpress="{ callback: held, delay: 300 }" /></div>',
      setup: () => ({ held, tapped }),
    },
    { global: { directives: { longpress } } },
  )
  const on = page.get('b')
  const touch = { clientX: 3, clientY: 4 }
  return { held, tapped, on, touch, start: () => on.trigger('touchstart', { touches: [touch] }) }
}

test('a held press calls once, and the click that ends it is no tap', async () => {
  const { held, tapped, on, touch, start } = pressable()
  await start()
  vi.advanceTimersByTime(300)
  expect(held.mock.calls).toEqual([[touch, on.element]])
  const end = new Event('touchend', { cancelable: true })
  on.element.dispatchEvent(end)
  await on.trigger('click')
  expect([end.defaultPrevented, tapped.mock.calls.length]).toEqual([true, 0])
})

test.each(['touchmove', 'touchend', 'touchcancel'])('%s ends a press, and the click counts', async (end) => {
  const { held, tapped, on, start } = pressable()
  await start()
  vi.advanceTimersByTime(200)
  await on.trigger(end)
  vi.advanceTimersByTime(1000)
  await on.trigger('click')
  expect([held.mock.calls.length, tapped.mock.calls.length]).toEqual([0, 1])
})

test('a gloved finger may tremble as far as `slack` allows', async () => {
  const held = vi.fn()
  const page = mount(
    { template: '<b v-longpress="{ callback: held, slack: 10 }" />', setup: () => ({ held }) },
    { global: { directives: { longpress } } },
  )
  const to = (type: string, clientX: number) => page.trigger(type, { touches: [{ clientX, clientY: 0 }] })
  for (const way of [10, 11]) {
    await to('touchstart', 50)
    await to('touchmove', 50 - way)
    vi.advanceTimersByTime(500)
    await page.trigger('touchend')
  }
  expect(held).toHaveBeenCalledTimes(1)
})

test("a mouse's right button reports at once, a touch's own menu doesn't", async () => {
  const { held, on, start } = pressable()
  await on.trigger('contextmenu')
  expect(held).toHaveBeenCalledTimes(1)
  await start()
  await on.trigger('contextmenu')
  expect(held).toHaveBeenCalledTimes(1)
})
