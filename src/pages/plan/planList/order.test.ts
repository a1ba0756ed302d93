/*
 * Checks the order and search of the plan list, and its filter by project.
 */
import { expect, test } from 'vitest'
import { isOf, planLists } from './order'

/**
 * Pinned plans go by pin time, so 6 precedes 5; the others by falling id, so 7 precedes 4.
 */
const plans = [
  { id: 4, name: '装修', desc: 'Block B' },
  { id: 7, name: '主体结构' },
  { id: 5, name: '安全', topTime: '2026-05-02 08:00:00' },
  { id: 6, name: '质量', topTime: '2026-05-10 08:00:00' },
  { id: 'all_task', name: '全部计划', topTime: 'Mon Sep 23 15:45:05 CST 3224' },
]

test.each([
  ['', ['all_task', 6, 5, 7, 4]],
  ['block b', [4]],
  ['没有', []],
])('plans that match "%s", pinned ones first', (words, ids) => {
  expect(planLists(plans, words).map(({ id }) => id)).toEqual(ids)
})

test('a plan that a notice has opened stays in the list of its own project', () => {
  // Ids match as text, so 8 equals "8".
  const all = [{ id: 'all_task' }, { id: 1, projectId: '7' }, { id: 2, projectId: 8 }]
  expect(all.filter(isOf('8')).map(({ id }) => id)).toEqual(['all_task', 2])
})
