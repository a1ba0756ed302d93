import { expect, test } from 'vitest'
import type { DialogMessage, DialogRecord } from '@/store/modules/plan'
import { listed, markerOf, newBehind, turnHit } from './listing'

const said = (id: number, more: Partial<DialogMessage<'text'>> = {}): DialogMessage => ({
  id,
  dialogId: 1,
  userId: 8,
  type: 'text',
  msg: {},
  ...more,
})
const ids = (list: readonly DialogMessage[]) => list.map(({ id }) => id)

test('a thread shows what is answered first, and only its answers', () => {
  const known = [said(3, { replyId: 5 }), said(5, { tag: 1 }), said(6), said(7, { replyId: 5, tag: '0' })]
  const underWay = [said(1001, { replyId: 5 }), said(1002)]
  expect(ids(listed(known, underWay, { msgId: 5, msgType: '' }))).toEqual([5, 3, 7, 1001])
  expect(ids(listed(known, underWay, { msgId: 0, msgType: 'tag' }))).toEqual([5])
  expect(ids(listed(known, underWay, { msgId: 0, msgType: '' }))).toEqual([3, 5, 6, 7, 1001, 1002])
})

test('a stretch ends at its neighbours, and what is under way comes behind the newest', () => {
  const known = [said(3), said(5), said(6), said(9)]
  const underWay = [said(3, { msg: { text: 'better' } }), said(4)]
  const shown = (prevId: number, nextId: number) =>
    ids(listed(known, underWay, { msgId: 0, msgType: '', stretch: { prevId, nextId } }))
  expect([shown(0, 7), shown(3, Infinity)]).toEqual([
    [3, 5, 6],
    [5, 6, 9, 4],
  ])
})

test('only what others wrote and nobody read is new', () => {
  const list = [said(5), said(6), said(7, { userId: 7 }), said(8, { readTime: 'then' }), said(9)]
  expect(newBehind(list, 5, 7)).toBe(2)
})

test.each<[string, Partial<DialogRecord>, number, string | undefined]>([
  ['unread ones, less those that came below', { unread: 5, unreadOne: 11 }, 2, '未读消息3条'],
  ['a call first', { unread: 5, unreadOne: 11, mention: 1, mentionIds: [13] }, 0, '@我的消息'],
  ['nothing once all came below', { unread: 2, unreadOne: 11 }, 2, undefined],
])('the marker leads to %s', (_what, dialog, below, label) => {
  expect(markerOf({ id: 1, ...dialog }, below)?.label).toBe(label)
})

test('the hits of a search go round', () => {
  expect([turnHit(3, 1, 3), turnHit(1, -1, 3), turnHit(1, 1, 1), turnHit(0, 1, 0)]).toEqual([1, 3, 1, 0])
})
