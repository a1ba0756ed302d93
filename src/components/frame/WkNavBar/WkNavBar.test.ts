/*
 * Mounts the bar on a form that was pushed over a list, then checks what the arrow does to the
 * stack of pages and what the menu hands over. The stack is shared by the tests, so `open` lays it
 * afresh with relaunch before each push.
 */
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { openPaths, pageKey, push, relaunch } from '@/platform/pages'
import { stack, topPage, useTable } from '@/platform/pages/stack'
import WkNavBar from './index.vue'

function open(props: Record<string, unknown>) {
  useTable(['list', 'form'].map((path) => ({ path, meta: {} })))
  relaunch('/list')
  push('/form')
  return mount(WkNavBar, { props, global: { provide: { [pageKey as symbol]: topPage() } } })
}

test.each([
  ['goes back', {}, ['list'], 0],
  ['lets the page below load again', { refreshPrev: true }, ['list'], 1],
  ['leaves the rest to the page', { refreshPrev: true, pervent: true }, ['list', 'form'], 0],
])('the arrow tells the page and %s', async (_what, props, paths, refreshes) => {
  const bar = open(props)
  const reload = vi.fn()
  // Index 0 is the list, the page below: it is the one that has to load again, not the form that
  // goes away.
  stack.value[0]!.on('refresh', reload)
  await bar.get('[aria-label="返回"]').trigger('click')
  expect(bar.emitted('back')).toHaveLength(1)
  expect(openPaths()).toEqual(paths)
  expect(reload).toHaveBeenCalledTimes(refreshes)
})

test('the menu closes when its commands change, and hands over the chosen one as it is', async () => {
  const [read, edit] = [{ label: '审批记录' }, { label: '重新提交', value: 'edit' }]
  const bar = open({ commandList: [read] })
  const more = bar.get('[aria-label="更多"]')
  await more.trigger('click')
  expect(bar.findAll('li')).toHaveLength(1)
  // The menu is open at this point, so the new commands themselves have to close it.
  await bar.setProps({ commandList: [read, edit] })
  expect(bar.find('li').exists()).toBe(false)

  await more.trigger('click')
  await bar.findAll('li button')[1]?.trigger('click')
  // The whole command object is handed over, not just its `value`, since a command such as the
  // first has none.
  expect(bar.emitted('command')).toEqual([[edit]])
  expect(bar.find('li').exists()).toBe(false)
})
