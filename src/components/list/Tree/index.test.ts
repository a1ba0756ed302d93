/*
 * Mounts the tree component and drives it by taps, once with levels that are loaded on demand and
 * once with nodes given outright. What it shows is read from the titles, and what was chosen from
 * the emitted `update:modelValue` or the aria attributes. Loading is asynchronous, so pending
 * promises are flushed between a tap and a check.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import Tree from './index.vue'
import type { TreeNode } from './tree'

/**
 * `vi.mock` is moved above the imports, so the mock that its factory uses has to be hoisted too.
 */
const toast = vi.hoisted(() => vi.fn())
vi.mock('@/platform/feedback', async (original) => ({ ...(await original<object>()), toast }))
beforeEach(() => {
  Element.prototype.scrollIntoView = vi.fn()
})

const titles = (tree: ReturnType<typeof mount>) => tree.findAll('.title').map((title) => title.text())

test('a level is asked for when it is unfolded, and again after a failure', async () => {
  // Keyed by the joined ids of the path: '' is the top level, '1' is what node 1 holds.
  const levels: Record<string, TreeNode[]> = {
    '': [{ id: '1', title: '集团' }],
    1: [{ id: '11', title: '工程部', children: [] }],
  }
  const load = vi.fn(async (path: readonly TreeNode[]) => levels[path.map(({ id }) => id).join()]!)
  const tree = mount(Tree, { props: { load, can: (path) => path.length > 1 } })
  await flushPromises()
  expect(titles(tree)).toEqual(['集团'])

  // Only the next call is rejected. The tap after it falls back to `levels`, so the same node
  // loads after all.
  load.mockRejectedValueOnce('服务器繁忙')
  await tree.get('.node').trigger('click')
  await flushPromises()
  expect(toast).toHaveBeenCalledWith('服务器繁忙')
  expect(titles(tree)).toEqual(['集团'])

  await tree.get('.node').trigger('click')
  await flushPromises()
  expect(titles(tree)).toEqual(['集团', '工程部'])
  // `can` wants a path longer than one, so both taps on the top node unfolded it and chose
  // nothing.
  expect(tree.emitted('update:modelValue')).toBeUndefined()

  await tree.findAll('.node')[1]!.trigger('click')
  expect(tree.emitted('update:modelValue')).toEqual([[['11']]])
})

test('a node turns out to be the last of its branch, and can be chosen', async () => {
  // Below the top every level is empty. The first tap finds that out, and only then does `can` see
  // zero children and let the second tap choose.
  const load = async (path: readonly TreeNode[]) => (path.length ? [] : [{ id: '1', title: '东莞市' }])
  const tree = mount(Tree, { props: { load, can: (path) => path.at(-1)?.children?.length === 0 } })
  await flushPromises()
  await tree.get('.node').trigger('click')
  await flushPromises()
  await tree.get('.node').trigger('click')
  expect(tree.emitted('update:modelValue')).toEqual([[['1']]])
})

test('thousands of nodes draw a screenful, which reaches to what was chosen', async () => {
  const nodes = Array.from({ length: 5000 }, (_, index) => ({ id: `${index}`, title: `班组${index}` }))
  expect(titles(mount(Tree, { props: { nodes } })).length).toBeLessThan(100)
  const tree = mount(Tree, { props: { nodes, modelValue: ['300'] } })
  await flushPromises()
  expect(tree.get('[aria-pressed=true]').text()).toBe('班组300')
})

test('a group with some of its own says so', () => {
  // The group 'a' holds a1 and a2: with only a1 ticked beside it, it is 'mixed', with both it is
  // 'true'.
  const nodes = [{ id: 'a', title: '设备', children: ['a1', 'a2'].map((id) => ({ id, title: id })) }]
  const ticksWith = (modelValue: string[]) =>
    mount(Tree, { props: { nodes, modelValue, boxes: true } })
      .get('.node')
      .attributes('aria-checked')
  expect([['a', 'a1'], ['a', 'a1', 'a2'], []].map(ticksWith)).toEqual(['mixed', 'true', 'false'])
})
