/*
 * Each case sends its taps through a single `upTo` chooser and compares what is left. The chooser
 * remembers the latest choice between taps, so it is made once per case, not per tap.
 */
import { expect, test } from 'vitest'
import { upTo } from './limit'

test.each([
  ['one', 1, [], ['A', 'B'], ['B']],
  ['one, tapped again', 1, [], ['A', 'A'], []],
  ['one in the place of an earlier choice', 1, ['A'], ['B'], ['B']],
  ['two: the latest gives way', 2, [], ['A', 'B', 'C'], ['A', 'C']],
  ['two, once more', 2, [], ['A', 'B', 'C', 'B'], ['A', 'B']],
  ['as many as wanted', Infinity, ['A'], ['B', 'C', 'A'], ['B', 'C']],
])('a list takes %s', (_about, most, before, taps, after) => {
  const choose = upTo(most)
  const chosen = taps.reduce<readonly string[]>((now, id) => choose(now, [{ id, title: id }]), before)
  expect(chosen).toEqual(after)
})
