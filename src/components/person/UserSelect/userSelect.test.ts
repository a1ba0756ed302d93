/*
 * Checks the choosing of people and group chats at three depths: the pure list functions by
 * tables, the contact search under fake timers against a scripted server, and the mounted
 * component. Component tests click through the select and read its sheet from an `OverlayHost`
 * mounted beside it.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { OverlayHost } from '@/platform/overlay'
import type { DialogRecord } from '@/store/modules/plan'
import { dialogs, state } from '@/store/modules/plan/state'
import { held, planServer, Refused } from '@/store/modules/plan/testServer'
import { allToggled, idsOf, recentEntries, toggled, type Choice, type UserOptions, type Who } from './choice'
import { useContacts } from './contacts'
import UserSelect from './index.vue'

beforeEach(() => setActivePinia(createPinia()))

// Text is split and turned into numbers, so `x` becomes NaN and fails `> 0` just as 0 does. An
// array comes back untouched, which is what lets a group id such as `d:7` through.
test.each<[value: Parameters<typeof idsOf>[0], ids: Who[]]>([
  [5, [5]],
  [0, []],
  ['12,0,x', [12]],
  ['3,4', [3, 4]],
  [
    ['d:7', 8],
    ['d:7', 8],
  ],
])('%j stands for %j', (value, ids) => {
  expect(idsOf(value)).toEqual(ids)
})

// Being chosen is looked up before being barred, so in the last row the barred 1 can still be
// removed from [1, 2]. Ids are compared as text, hence '1' removes the number 1.
test.each<[why: string, chosen: Who[], id: Who, options: UserOptions, next: Choice]>([
  ['is added at the end', [2], 1, {}, { chosen: [2, 1] }],
  ['takes the only place', [2], 1, { multipleMax: 1 }, { chosen: [1] }],
  ['finds no room', [2, 3], 1, { multipleMax: 2 }, { chosen: [2, 3], full: true }],
  ['is taken away, also by the text of the id', [1, 2], '1', {}, { chosen: [2] }],
  ['stays', [1, 2], 1, { uncancelable: [1] }, { chosen: [1, 2] }],
  ["can't be chosen", [2], 1, { disabledChoice: [1] }, { chosen: [2] }],
  ["can't be chosen, but taken away", [1, 2], 1, { disabledChoice: [1] }, { chosen: [2] }],
])('whoever is tapped %s', (_why, chosen, id, options, next) => {
  expect(toggled(chosen, id, options)).toEqual(next)
})

// The list is [1, 2, 3] in each row. With 9 chosen and a limit of 3, two places are left: 1 and 2
// enter, and the leftover 3 sets `full`. In the last row the barred, unchosen 2 isn't counted, so
// [1, 3] is already everybody and the tap clears it.
test.each<[why: string, chosen: Who[], options: UserOptions, next: Choice]>([
  ['chooses those who are listed', [9, 2], {}, { chosen: [9, 2, 1, 3], full: false }],
  ['leaves out who is barred', [], { disabledChoice: [2] }, { chosen: [1, 3], full: false }],
  ['fills the room that there is', [9], { multipleMax: 3 }, { chosen: [9, 1, 2], full: true }],
  ['unticks only those who are listed', [9, 1, 2, 3], { uncancelable: [2] }, { chosen: [9, 2] }],
  ['unticks, whoever else is barred', [1, 3], { disabledChoice: [2] }, { chosen: [] }],
])('"全选" %s', (_why, chosen, options, next) => {
  expect(allToggled(chosen, [1, 2, 3], options)).toEqual(next)
})

/**
 * The person's id is the conversation's plus 100, so an expected 104 shows which of the two was
 * used. Higher ids are more recent.
 */
const dialog = (id: number, more: Partial<DialogRecord> = {}): DialogRecord => ({
  id,
  name: `${id}`,
  type: 'user',
  dialogUser: { userId: id + 100 },
  lastTime: `2026-05-0${id} 08:00:00`,
  ...more,
})

test('the latest conversations: pinned ones, those with to-dos, then by time', () => {
  const all = [
    dialog(1),
    dialog(2, { todoNum: 1 }),
    dialog(3, { type: 'group' }),
    dialog(4, { topTime: '2026-01-01 08:00:00' }),
    dialog(5, { bot: 1 }),
    dialog(6, { dialogDelete: 1 }),
    dialog(7),
  ]
  const ids = (options: UserOptions) => recentEntries(all, options).map(({ userId }) => userId)
  // Conversation 4 is pinned, 2 has a to-do, and 7 is later than 1; the group, the bot and the
  // deleted one drop out.
  expect(ids({})).toEqual([104, 102, 107, 101])
  expect(ids({ showDialog: true, showBot: true })).toEqual([104, 102, 107, 105, 'd:3', 101])
  expect(ids({ showDialog: true, onlyGroup: true })).toEqual(['d:3'])
})

describe('the contacts', () => {
  beforeEach(() => void vi.useFakeTimers())
  afterEach(() => void vi.useRealTimers())

  function searching(options: UserOptions, answers: Record<string, unknown>) {
    const calls = planServer({ 'users/search': ({ key }) => answers[String(key)] })
    // `useContacts` registers a cleanup with `onScopeDispose`, which needs an active scope outside
    // a component.
    const contacts = effectScope().run(() => useContacts(options, new Map()))!
    const type = async (words: string, rest = 300) => {
      contacts.search(words)
      await vi.advanceTimersByTimeAsync(rest)
      await vi.dynamicImportSettled()
      await vi.advanceTimersByTimeAsync(0)
    }
    return { calls, contacts, type, ids: () => contacts.entries.map(({ userId }) => userId) }
  }

  test('are asked for when the typing rests, and only the answer to the latest words counts', async () => {
    const slow = held([{ userId: 2 }])
    const { calls, contacts, type, ids } = searching(
      { showBot: true, planId: 4, NoShow: [1] },
      { '': [{ userId: 1 }, { userId: 5 }], 陈: slow.answer, 陈铁: [{ userId: 3 }] },
    )
    await type('', 0)
    expect(ids()).toEqual([5])
    // `found` holds an answer by now, so a search waits 300 ms; after 100 the next words cancel
    // this one, and `c` never reaches the server.
    await type('c', 100)
    await type('陈')
    expect(contacts.busy).toBe(true)
    await type('陈铁')
    slow.release()
    await vi.advanceTimersByTimeAsync(0)
    // The answer to 陈 comes last but is no longer the latest: it is kept in `found` and changes
    // neither the entries nor `busy`.
    expect([contacts.busy, ids()]).toEqual([false, [3]])
    expect(calls.map(([, { key, bot, planId }]) => [key, bot, planId])).toEqual([
      ['', 0, 4],
      ['陈', 2, 4],
      ['陈铁', 2, 4],
    ])
    // An earlier answer shows at once.
    await type('', 0)
    // No second request has gone out: 0 ms is short of the 300 ms wait, so this comes from
    // `found`.
    expect(ids()).toEqual([5])
  })

  test('that fail to come are not "nobody"', async () => {
    const { contacts, type } = searching({}, { '': new Refused(500, '无权查看') })
    await type('', 0)
    expect([contacts.busy, contacts.entries, contacts.failure]).toMatchObject([
      false,
      [],
      { msg: '无权查看' },
    ])
  })
})

test('opened before the conversations are there, the sheet shows them once they have come', async () => {
  planServer()
  const host = mount(OverlayHost)
  const select = mount(UserSelect)
  await select.get('button').trigger('click')
  expect(host.text()).toContain('加载中')
  dialogs.set(dialog(1))
  state.dialogsLoaded = true
  await flushPromises()
  expect(host.text()).not.toContain('加载中')
  expect(host.text()).toContain('全选')
  select.unmount()
  await flushPromises()
})

test('a choice that is refused brings the old one back and leaves the sheet open', async () => {
  planServer()
  dialogs.set(dialog(1))
  let refused = true
  const host = mount(OverlayHost)
  const select = mount(UserSelect, {
    props: {
      modelValue: [105],
      beforeSubmit: () => (refused ? Promise.reject(new Error('人数已满')) : undefined),
      'onUpdate:modelValue': (ids?: unknown) => select.setProps({ modelValue: ids as Who[] }),
    },
  })
  await select.get('button').trigger('click')
  await flushPromises()
  const button = (text: string) => host.findAll('button').find((one) => one.text().startsWith(text))
  await button('全选')?.trigger('click')
  await button('确定')?.trigger('click')
  await flushPromises()
  expect(button('确定')?.text()).toContain('(2)')
  refused = false
  await button('确定')?.trigger('click')
  await flushPromises()
  expect(button('确定')).toBeUndefined()
  // The first press sends the new ids, then the old ones after the refusal; the second press sends
  // the new ids again.
  expect(select.emitted('update:modelValue')).toEqual([[[105, 101]], [[105]], [[105, 101]]])
  expect(select.emitted('on-submit')).toHaveLength(2)
  expect(select.emitted('on-show-change')).toEqual([[true], [false]])
})
