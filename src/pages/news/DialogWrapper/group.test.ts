import { expect, test } from 'vitest'
import { mayAdd, mayRemove, membersShown } from './group'

const me = { userId: 7, isAdmin: false }
const admin = { userId: 7, isAdmin: true }

test.each([
  ['the owner', { groupType: 'user', ownerId: 7 }, me, true],
  ['a member', { groupType: 'user', ownerId: 8 }, me, false],
  ['anybody in a group without an owner', { groupType: 'task', ownerId: 0 }, me, true],
  ['an owner who is no administrator, in the group of all', { groupType: 'all', ownerId: 7 }, me, false],
  ['an administrator there', { groupType: 'all', ownerId: 0 }, admin, true],
] as const)('who may add members: %s', (_who, group, person, may) => {
  expect(mayAdd(group, person)).toBe(may)
})

test('members are removed by the owner and by whoever brought them, the owner by nobody', () => {
  const group = { groupType: 'user', ownerId: 8 } as const
  expect(
    [{ userId: 9, inviter: 7 }, { userId: 9 }, { userId: 8 }].map((one) => mayRemove(group, one, me)),
  ).toEqual([true, false, false])
})

test('the owner stands first, and a search finds names, addresses and whoever has no name yet', () => {
  const people = [
    { userId: 1, nickname: '陈铁柱', email: 'chen@site.example' },
    { userId: 2, nickname: '林晓', email: 'lin@site.example' },
    { userId: 3 },
  ]
  const members = [
    { userId: 1, createTime: '2026-01-02' },
    { userId: 3, createTime: '2026-01-01' },
    { userId: 2, createTime: '2026-03-01' },
  ]
  const shown = (key: string) =>
    membersShown(members, 2, key, (id) => people.find(({ userId }) => userId === id)).map(
      ({ userId }) => userId,
    )
  expect([shown(''), shown('CHEN')]).toEqual([
    [2, 3, 1],
    [3, 1],
  ])
})
