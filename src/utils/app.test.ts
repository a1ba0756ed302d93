/*
 * Checks the page helpers by their effects: the tap lock runs on fake time, and the page check
 * runs on a real page stack with one registered route.
 */
import { expect, test, vi } from 'vitest'
import { back, push } from '@/platform/pages'
import { useTable } from '@/platform/pages/stack'
import { $isEmpty, $noMultipleClicks, $static, stillHere } from './app'

test.each([[undefined], [null], [''], [[]], [{}]])('%j is empty', (value) =>
  expect($isEmpty(value)).toBe(true),
)
// A record with a key counts as filled even if its value is undefined; a Date has no keys of its
// own and is exempted by its type.
test.each([[0], [false], [' '], [[0]], [{ a: undefined }], [new Date()]])('%j is not', (value) =>
  expect($isEmpty(value)).toBe(false),
)

test('a path with and without its slash is the same picture', () => {
  expect($static('/img/a.png')).toBe('/static/img/a.png')
  expect($static('img/a.png')).toBe('/static/img/a.png')
})

test('a second tap right after the first does nothing', () => {
  vi.useFakeTimers()
  const follow = vi.fn()
  $noMultipleClicks(follow, 'a')
  $noMultipleClicks(follow, 'a')
  // The lock lasts 600 ms, so after 1000 ms the tap with 'b' runs.
  vi.advanceTimersByTime(1000)
  $noMultipleClicks(follow, 'b')
  expect(follow.mock.calls).toEqual([['a'], ['b']])
  vi.useRealTimers()
})

test('what a page asked for opens on no other one, also where that shows another record in the same way', () => {
  useTable([{ path: 'list/detail', meta: {} }])
  push('/list/detail', { id: 1 })
  const here = stillHere()
  // Both pages have the same path, so only the identity of the page object tells them apart.
  push('/list/detail', { id: 2 })
  expect(here()).toBe(false)
  back()
  expect(here()).toBe(true)
})
