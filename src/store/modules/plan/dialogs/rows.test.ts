import { expect, test } from 'vitest'
import { secondsOf } from '@/functions/times'
import { countFilter, dialogRows } from './rows'
import type { DialogRecord } from './types'

const now = secondsOf('2026-03-10 12:00:00')
const rows = (...dialogs: Partial<DialogRecord>[]) =>
  dialogRows(
    dialogs.map((dialog, at) => ({ id: at + 1, name: 'a', lastTime: '2026-03-01 10:00:00', ...dialog })),
    0,
    now,
  ).map(({ id }) => id)

test('pins come first, then to-dos, drafts and the latest; equals keep their places', () => {
  const order = rows(
    { lastTime: '2026-03-02 10:00:00' },
    { lastTime: '2026-03-10 10:00:00' },
    { extra_draft_has: 1 },
    { todoNum: 1, lastTime: '2026-03-03 10:00:00' },
    { todoNum: 1, lastTime: '2026-03-04 10:00:00' },
    { todoNum: 2 },
    { topTime: '2026-01-01 10:00:00' },
    { topTime: '2026-01-02 10:00:00' },
  )
  expect(order).toEqual([8, 7, 6, 4, 5, 3, 2, 1])
})

test.each<[string, Partial<DialogRecord>, boolean]>([
  ['hidden', { hide: 1 }, false],
  ['hidden, but with unread messages', { hide: 1, unread: 1 }, true],
  ['only known by its counts', { name: undefined }, false],
  ['deleted, but pinned', { dialogDelete: 1, topTime: '2026-01-01 10:00:00' }, true],
  ['of a task completed six days ago', { groupInfo: { completeTime: '2026-03-04 10:00:00' } }, false],
  ['of a task completed four days ago', { groupInfo: { completeTime: '2026-03-06 13:00:00' } }, true],
  [
    'of a task completed long ago, with a new message',
    { groupInfo: { completeTime: '2026-01-01 10:00:00' }, lastTime: '2026-03-09 10:00:00' },
    true,
  ],
  [
    'of a plan archived four days ago',
    { groupType: 'plan', groupInfo: { archivedTime: '2026-03-06 10:00:00' } },
    false,
  ],
])('a conversation %s: %#', (_what, dialog, shown) => {
  expect(rows({ type: 'group', groupType: 'task', ...dialog })).toEqual(shown ? [1] : [])
})

test('a muted conversation adds only its mentions to the number of a tab', () => {
  const dialogs: DialogRecord[] = [
    { id: 1, type: 'user', unread: 5 },
    { id: 2, type: 'group', groupType: 'user', unread: 3, silence: 1, mention: 1 },
    { id: 3, type: 'group', groupType: 'plan', markUnread: 1 },
    { id: 4, type: 'user', bot: 1, unread: 2 },
  ]
  const filters = ['', 'user', 'group', 'plan', 'task', 'bot', 'mark'] as const
  expect(filters.map((filter) => countFilter(dialogs, filter))).toEqual([9, 5, 1, 1, 0, 2, 0])
})
