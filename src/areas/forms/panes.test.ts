/*
 * Builds panels inside a step inside a tab, and checks which panes are open after each `reveal`.
 * The calls write to the same fields, so each expectation builds on the ones before.
 */
import { expect, test } from 'vitest'
import type { FormField } from '@/utils/api/formConf'
import { openPanelsOf, openStepOf, openTabOf, reveal } from './panes'

const box = (qvKey: string, children: FormField[], more: Partial<FormField> = {}): FormField => ({
  ...more,
  __config__: { qvKey, children },
})
const input = (name: string): FormField => ({ __vModel__: name, __config__: { qvKey: 'input' } })

test('a field is brought to light through tabs, steps and panels', () => {
  const panels = box('collapse', [
    box('panel', [input('a')], { name: 'first' }),
    box('panel', [input('b')], { name: 'second' }),
  ])
  const steps = box('steps', [box('step', []), box('step', [panels])])
  // The second pane has no name and goes by its index, "1".
  const tabs = box('tab', [box('pane', [input('c')], { name: 'x' }), box('pane', [steps])])
  const fields = [input('d'), box('card', [tabs])]
  const show = (name: string) => reveal(fields, ({ __vModel__ }) => __vModel__ === name)
  const open = () => [openTabOf(tabs), openStepOf(steps), openPanelsOf(panels)]

  expect(open()).toEqual(['x', 0, []])
  expect(show('b')).toBe(true)
  expect(open()).toEqual(['1', 1, ['second']])
  expect(show('c')).toBe(true)
  // Only the tab turns back: the steps and panels off the path to "c" keep their state.
  expect(open()).toEqual(['x', 1, ['second']])
  expect(show('nowhere')).toBe(false)
})
