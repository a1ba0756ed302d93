/*
 * Checks the dot for news, what a tap on a tab does, and the number of the backlog. The plan store
 * and the page switch are replaced: tests set the dialogs on a reactive `plan` and count the calls
 * of `switchTab`.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import WkTabbar from './index.vue'
import { withBacklog, type Tab } from './tabs'

const plan = reactive({ cacheDialogs: [] as object[], aiUnreadTotal: 0 })
vi.mock('@/store/modules/plan', () => ({ usePlanStore: () => plan }))
/**
 * The factory below reads `switchTab` as soon as the module is loaded, before ordinary constants
 * are set, so it has to be hoisted along with the mock.
 */
const switchTab = vi.hoisted(() => vi.fn())
vi.mock('@/platform/pages', () => ({ switchTab }))

const tab = (name: string, more: Partial<Tab> = {}): Tab => ({
  name,
  typeNum: 1,
  icon: 'a',
  active_icon: 'b',
  fontIcon: '',
  path: `/pages/${name}/index`,
  ...more,
})

beforeEach(() => void (plan.cacheDialogs = []))

test.each([
  ['an unread message', [{ unread: 2 }], true],
  ['unread messages of a silenced conversation', [{ unread: 2, silence: true }], false],
  ['a silenced conversation that was marked unread', [{ unread: 2, silence: true, markUnread: 1 }], true],
  ['a mention', [{}, { mention: 1 }], true],
  ['a to-do', [{ todoNum: 1 }], true],
])('%s lights the dot of the messages or not', (_what, dialogs, lit) => {
  plan.cacheDialogs = dialogs
  const bar = mount(WkTabbar, { props: { list: [tab('消息'), tab('计划')], modelValue: 1 } })
  // The second tab stays dark in each case: the dialogs only concern the messages.
  expect(bar.findAll('.wk-tab-item').map((item) => item.find('.dot').exists())).toEqual([lit, false])
})

test('a tap leads to its tab once, or runs what the tab does instead', async () => {
  const fn = vi.fn()
  const bar = mount(WkTabbar, {
    props: { list: [tab('消息'), tab('计划'), tab('扫一扫', { fn, params: 7 })], modelValue: 0 },
  })
  const [messages, plans, scan] = bar.findAll('.wk-tab-item')
  await messages!.trigger('click')
  expect(bar.emitted()).not.toHaveProperty('update:modelValue')

  await plans!.trigger('click')
  await plans!.trigger('click')
  // The second tap finds its tab marked already and doesn't switch again.
  expect(switchTab.mock.calls).toEqual([['/pages/计划/index']])

  await scan!.trigger('click')
  await nextTick()
  expect(fn.mock.calls).toEqual([[7]])
  // The tab with an `fn` was marked as number 2, but its path was not opened.
  expect(switchTab).toHaveBeenCalledTimes(1)
  expect(bar.emitted('update:modelValue')).toEqual([[1], [2]])
})

test.each([
  [14, 14],
  [100, '99+'],
])('a backlog of %i shows as %s on the tab with a badge', (total, badge) => {
  // A badge of 0 still makes a tab the counted one, because withBacklog asks whether the key is
  // there, not for its value.
  expect(withBacklog([tab('消息', { badge: 0 }), tab('计划')], total)).toEqual([
    tab('消息', { badge }),
    tab('计划'),
  ])
})
