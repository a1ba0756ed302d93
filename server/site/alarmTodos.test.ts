// @vitest-environment node
import { afterEach, expect, test, vi } from 'vitest'
import { handle, todos } from './alarmTodos.ts'
import { raiseAlarm } from './alarms.ts'
import { devicesOf } from './devices.ts'

// Gives real time back even when a test fails.
afterEach(() => void vi.useRealTimers())

test('an alarm becomes a to-do, whose handling passes its review after some seconds', () => {
  vi.useFakeTimers()
  const alarm = raiseAlarm(devicesOf('2001', 'Smog')[0]!)
  // Listeners run inside raiseAlarm, so the new to-do already heads the list.
  const todo = todos[0]!
  expect(todo.alarm).toBe(alarm)
  handle(todo, { by: '郑海波', at: Date.now(), result: '已处理', photos: [] })
  expect(todo.status).toBe('PROCESSED')
  // The review comes after 6000 ms, so 10000 ms runs past it.
  vi.advanceTimersByTime(10_000)
  expect(todo.status).toBe('PASS')
})
